#pragma once
// Directs who fights the player, by how far the race and the fighting have come.

#include <memory>

class AllVehicleManager;
struct Aggressiveness;
struct AggressivenessProperties;

class VehicleCombatManager {
public:
    explicit VehicleCombatManager(AllVehicleManager& allVehicleManager);
    void FixedUpdateCombatManager() {}
    void UpdatePlayerProgressCompletePercentageCheckPoint();
    void UpdatePlayerProgressCompletePercentageTime(float completedPercentage);

    const Aggressiveness& GetCurrentAggressiveness() const;

    float m_playerProgressPercentage = 0; // of the player's race

private:
    AllVehicleManager& m_allVehicleManager;
    std::shared_ptr<const AggressivenessProperties> m_aggressivenessLevel;
    std::size_t m_currentAggressiveLevelIndex = 0;
};
