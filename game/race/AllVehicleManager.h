#pragma once
// Runs one race: sets it up on the track and steps everything that races.
#include "RaceEnums.h"
#include "SceneData.h"
#include "engine/core/Object.h"
#include "game/progression/VehicleRepairParameters.h"

class AllVehicleHelper;
class CheckPoint;
class CheckPointParent;
class EnvironmentManager;
class ObstacleVehicleManager;
class Vehicle;
class VehicleAIGroupManager;
class VehicleCombatManager;
class VehicleInputManager;
struct AI;
struct SkillLevelScriptableObject;

class AllVehicleManager : public engine::Component {
public:
    AllVehicleManager();
    ~AllVehicleManager() override;
    static AllVehicleManager* SharedInstance() { return m_allVehicleManagerInstanceUI; }

    // Sets the race up on a track: the racers' bikes stand on the grid, ready for OnCountDownExit.
    void InitialiseVehiclesValues(EnvironmentManager& environment, const std::vector<std::shared_ptr<const AI>>& racers);
    void OnCountDownExit();

    // ---- How this race uses its track, in this order once the checkpoints are prepared.
    void SetTotalLapCount();
    void SetStartEndTotalCheckPoint();
    void UpdateCheckPointRaceIndex();
    int ChoosePlayerSlot(int racers) const;
    // Puts a bike into its slot of the grid and finds the checkpoint that it stands on.
    void PlaceOnGrid(Vehicle& vehicle, int slot) const;
    void SetStartAndEndGridAndGate();

    // ---- Anchors of the track.
    engine::Ref<engine::Object> m_bikeParentObject, m_obstacleParentObject;
    engine::Ref<CheckPointParent> m_checkPointParent;
    float m_trackHeightOffset = 0;
    engine::Maybe<engine::Object> m_startGrid, m_endGrid, m_startGate, m_endGate;

    // ---- The racers; the player is the first.
    std::vector<engine::Ref<Vehicle>> m_allVehicles;
    engine::Ref<Vehicle> m_playerVehicle, m_firstRankVehicle;
    engine::Ref<VehicleInputManager> m_playerInputManager;
    std::unique_ptr<AllVehicleHelper> m_allVehicleHelper;
    engine::Maybe<ObstacleVehicleManager> m_obstacleVehicleManager; // traffic
    std::unique_ptr<VehicleAIGroupManager> m_vehicleAIGroupManager;
    std::unique_ptr<VehicleCombatManager> m_vehicleCombatManager;

    // ---- The race.
    std::shared_ptr<SceneData> m_sceneData;
    std::shared_ptr<const SkillLevelScriptableObject> m_skillLevels;
    VehicleRepairDamageParameters m_vehRepairDamageParam;
    engine::Ref<CheckPoint> m_raceStartCheckPoint, m_raceEndCheckPoint;
    int m_totalLapCount = 1;
    int m_totalCheckPoints = 0; // of a lap, or from start to finish
    RACE_MODE_TYPES m_raceModeType = RACE_MODE_TYPES::eLAP_BASED;
    TIME_MODE_TIME m_timeModeType = TIME_MODE_TIME::eNORMAL_TIME;
    GAMEPLAYSTATE m_gamePlayState = GAMEPLAYSTATE::eNONE;
    bool IS_GAME_OVER = false;
    bool m_isAllVehicleManagerInitialized = false;
    float m_raceTimer = 0;
    bool m_isplayerWrongTurn = false;
    // Simulated seconds since the race loop last ran: "frame time" of everything that races.
    float m_stepTime = 0;

    // ---- Tuning.
    float m_playerSpawnForwardOffset = 5; // metres between rows of the grid, at least 5
    float m_roadWidthFromCenter = 22;
    float m_vehicleRespawnDelayAfterFall = 1.5f;
    int m_vehicleRespawnCPOffsetAfterFall = 1;
    float m_respawnBlinkTimer = 2, m_blinkRate = 0.05f;
    float m_playerWrongTurnResetTimer = 5;
    float m_driveAssistAutoControlDuration = 2;
    float m_skillUpdateInitialTimer = 10;
    int m_cpCountVehicleBehindPlayer = 5;
    int m_playerAwayForwardCPRange = 5, m_playerAwayBackwardCPRange = 3;
    bool m_enableLaunchBoost = false;
    bool m_disableParticleSystem = false;

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnFrame() override;

private:
    Vehicle& SpawnVehicle(const std::shared_ptr<const AI>& racer);
    void SetVehicleProperties(Vehicle& veh, const std::shared_ptr<const AI>& racer) const;
    void StepRace();
    void UpdateWrongWay();
    void SetStartFinishObjectPosition(engine::Object& object, const CheckPoint& checkPoint) const;

    static inline engine::Ref<AllVehicleManager> m_allVehicleManagerInstanceUI;
    std::uint64_t m_steppedFrame = 0;
    double m_steppedTime = 0;
    float m_wrongWayTimer = 0;
};
