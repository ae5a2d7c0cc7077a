#include "VehicleCombatManager.h"

#include "AggressivenessProperties.h"
#include "Vehicle.h"
#include "VehicleUpdater.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"

VehicleCombatManager::VehicleCombatManager(AllVehicleManager& allVehicleManager)
    : m_allVehicleManager(allVehicleManager), m_aggressivenessLevel(allVehicleManager.m_sceneData->m_aggressionData) {}

const Aggressiveness& VehicleCombatManager::GetCurrentAggressiveness() const {
    return m_aggressivenessLevel->aggressiveness.at(m_currentAggressiveLevelIndex);
}

// Races by time report their time instead.
void VehicleCombatManager::UpdatePlayerProgressCompletePercentageCheckPoint() {
    const VehicleUpdater& player = *m_allVehicleManager.m_playerVehicle->VEHICLE_UPDATER;
    const RACE_MODE mode = m_allVehicleManager.m_sceneData->raceMode;
    if (player.m_currentLapCount < 0) {
        m_playerProgressPercentage = 0;
    } else if (mode != RACE_MODE::eVAULT_RUN && mode != RACE_MODE::eLAST_MAN_STANDING) {
        const int lap = m_allVehicleManager.m_totalCheckPoints, all = lap * m_allVehicleManager.m_totalLapCount;
        const int passed = player.m_currentCheckPoint->m_ingameListIndex + 1 + player.m_currentLapCount * lap;
        m_playerProgressPercentage = all > 0 ? static_cast<float>(passed) / static_cast<float>(all) * 100 : 0;
    }
    m_allVehicleManager.OnPlayerChangedProgressPercent();
}

void VehicleCombatManager::UpdatePlayerProgressCompletePercentageTime(float completedPercentage) {
    m_playerProgressPercentage = completedPercentage;
    m_allVehicleManager.OnPlayerChangedProgressPercent();
}

void VehicleCombatManager::PlayerTakenPunchOrKick(const Vehicle&) {}
void VehicleCombatManager::PlayerPerformedPunchOrKick(const Vehicle&) {}
void VehicleCombatManager::PlayerTakenAbility(const Vehicle&) {}
void VehicleCombatManager::PlayerPerforrmedAbility(const Vehicle&) {}
void VehicleCombatManager::PlayerTakenReversal(const Vehicle&) {}
void VehicleCombatManager::PlayerPerformedReversal(const Vehicle&) {}
