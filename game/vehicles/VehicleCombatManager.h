#pragma once
// Directs who fights the player, by how far the race and the fighting have come.

#include <memory>

class AllVehicleManager;
class Vehicle;
struct Aggressiveness;
struct AggressivenessProperties;

class VehicleCombatManager {
public:
    explicit VehicleCombatManager(AllVehicleManager& allVehicleManager);
    void FixedUpdateCombatManager() {}
    void UpdatePlayerProgressCompletePercentageCheckPoint();
    void UpdatePlayerProgressCompletePercentageTime(float completedPercentage);

    // What the riders report. Only what concerns the player's bike counts.
    void PlayerTakenPunchOrKick(const Vehicle& targetVeh);
    void PlayerPerformedPunchOrKick(const Vehicle& sourceVehicle);
    void PlayerTakenAbility(const Vehicle& targetVeh);
    void PlayerPerforrmedAbility(const Vehicle& sourceVehicle);
    void PlayerTakenReversal(const Vehicle& targetVeh);
    void PlayerPerformedReversal(const Vehicle& sourceVehicle);

    const Aggressiveness& GetCurrentAggressiveness() const;

    float m_playerProgressPercentage = 0;  // of the player's race
    float m_playerAbilityTakeCooldown = 0; // seconds in which no opponent starts an ability on the player
    bool DISABLE_COMBAT = false;           // the race is nearly over

private:
    AllVehicleManager& m_allVehicleManager;
    std::shared_ptr<const AggressivenessProperties> m_aggressivenessLevel;
    std::size_t m_currentAggressiveLevelIndex = 0;
};
