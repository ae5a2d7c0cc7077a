#pragma once
// Directs who fights the player, by how far the race and the fighting have come.

class AllVehicleManager;

class VehicleCombatManager {
public:
    explicit VehicleCombatManager(AllVehicleManager& allVehicleManager) : m_allVehicleManager(allVehicleManager) {}
    void FixedUpdateCombatManager() {}
    void UpdatePlayerProgressCompletePercentageCheckPoint();
    void UpdatePlayerProgressCompletePercentageTime(float completedPercentage);

    float m_playerProgressPercentage = 0; // of the player's race

private:
    AllVehicleManager& m_allVehicleManager;
};
