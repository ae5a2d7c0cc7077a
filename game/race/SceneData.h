#pragma once
// The parameters of the running race: its mode's rules on its track, and how well and how hard its AI riders ride.
#include "SceneClassDataParameters.h"

#include <memory>
#include <string>
#include <string_view>

class VehicleData;
enum class RACE_MODE : int;
struct AggressivenessProperties;
struct AIlGroupData;
struct DynamicVehicleDataScriptableObject;
struct RaceModeConfigureData;
struct SO_ObstaclesInfoID;
struct SO_PickUpInfoID;
struct SkillLevelScriptableObject;

class SceneData {
public:
    SceneData();

    void SetRaceMode(RACE_MODE mode, const RaceModeConfigureData& config);
    void AssignTrackConfigParam(const RaceModeConfigureData& config);
    void AssignAIDifficultyParam(int difficulty);
    static std::string ValidateRaceType(std::string_view raceType); // the race's size, as its folder is called
    void CleanUp();

    bool IsTutorial() const; // the first race, or a league trial

    RACE_MODE raceMode{};
    SceneClassDataParameters sceneDataParameter;
    SceneClassDataParameters FTUE_SceneDataParameter; // of the tutorial's races
    std::shared_ptr<VehicleData> m_vehicleDataScriptableObject;
    std::shared_ptr<const SkillLevelScriptableObject> m_skillLevels;
    std::shared_ptr<const AggressivenessProperties> m_aggressionData;
    std::shared_ptr<const AIlGroupData> m_aiGroupData;
    // What stands and drives on the track; none of a kind where the track names no set.
    std::shared_ptr<const SO_PickUpInfoID> m_pickupData;
    std::shared_ptr<const SO_ObstaclesInfoID> m_obstacleData;
    std::shared_ptr<const DynamicVehicleDataScriptableObject> m_dynamicVehicleObstacleData;
};
