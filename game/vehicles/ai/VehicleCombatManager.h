#pragma once
// Directs who fights the player and how hard, by his progress and by how long he has neither hit nor been hit.
#include "AggressivenessProperties.h"

#include <memory>

class AllVehicleManager;
class Vehicle;

class VehicleCombatManager {
public:
    explicit VehicleCombatManager(AllVehicleManager& allVehicleManager);
    void InitializeCombatValuesForFTUE(); // for the whole tutorial race
    void FixedUpdateCombatManager();
    void FixedUpdateOnlyForFTUE();
    void UpdatePlayerProgressCompletePercentageCheckPoint();
    void UpdatePlayerProgressCompletePercentageTime(float completedPercentage);

    // What the riders report. Only what concerns the player's bike counts.
    void PlayerTakenPunchOrKick(const Vehicle& targetVeh);
    void PlayerPerformedPunchOrKick(const Vehicle& sourceVehicle);
    void PlayerTakenAbility(const Vehicle& targetVeh);
    void PlayerPerforrmedAbility(const Vehicle& sourceVehicle);
    void PlayerTakenReversal(const Vehicle& targetVeh);
    void PlayerPerformedReversal(const Vehicle& sourceVehicle);

    const AggressivenessProperties& GetRules() const { return *m_aggressivenessLevel; }
    const Aggressiveness& GetCurrentAggressiveness() const { return m_currentAggressiveness; }

    float m_playerProgressPercentage = 0;  // of the player's race
    float m_playerAbilityTakeCooldown = 0; // seconds in which no opponent starts an ability on the player
    float m_noCombatTimer = 0;             // seconds
    int m_currentAggressiveLevelIndex = 0;
    LOCK_STAGES m_currentAItoPlayerLockStage = LOCK_STAGES::eNEUTRAL, m_currentAItoAILockStage = LOCK_STAGES::eNEUTRAL;
    bool DISABLE_COMBAT = false; // the race is nearly over

private:
    void UpdateAgressiveLevel();
    void UpdateNearbyVehicleShouldTargetPlayer();
    void UpdatePercentageValues();
    void UpdateAItoPlayerAbilityEvent();
    void UpdateCanCombat();
    void CountCombat(const Vehicle& vehicle, float weight);

    AllVehicleManager& m_allVehicleManager;
    std::shared_ptr<const AggressivenessProperties> m_aggressivenessLevel;
    std::vector<PlayerProgressAggresiveness> m_arrPlayerProgressAggresiveness; // both ascending
    std::vector<NoCombatTimerAggresiveness> m_arrNocombatTimerAggresiveness;
    PlayerProgressAggresiveness m_playerProgressAggresiveness; // in force
    NoCombatTimerAggresiveness m_nocombatTimerAggresiveness;
    Aggressiveness m_currentAggressiveness;
    float m_percentageUpdateTimer = 0; // seconds until attitudes change
};
