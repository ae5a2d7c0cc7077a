#pragma once
// Directs who fights the player, by how far the race and the fighting have come.

class VehicleCombatManager {
public:
    void UpdatePlayerProgressCompletePercentageCheckPoint() {}

    float m_playerProgressPercentage = 0; // of the player's race
};
