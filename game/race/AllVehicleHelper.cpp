#include "AllVehicleHelper.h"

#include "AllVehicleManager.h"
#include "GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

AllVehicleHelper::AllVehicleHelper(AllVehicleManager& allVehicleManager)
    : m_vehicleInTheRaceList(allVehicleManager.m_allVehicles), m_allVehicleManager(allVehicleManager) {}

void AllVehicleHelper::CompletedRaceVehicle(Vehicle& veh) {
    VehicleUpdater& hub = *veh.VEHICLE_UPDATER;
    if (hub.m_hasCompletedRace || hub.m_hasEliminatedFromRace) return;
    std::erase_if(m_vehicleInTheRaceList, [&veh](const auto& other) { return other == &veh; });
    m_vehicleCompletedRaceList.push_back(&veh);
    hub.m_hasCompletedRace = true;
    hub.m_finalPosRank = static_cast<int>(m_vehicleCompletedRaceList.size());
    hub.m_totalRaceTime = m_allVehicleManager.m_raceTimer;
    hub.SwitchCurrentVehicleState(VEHICLE_STATE::eRACECOMPLETE);
    const GameEventManager& events = GameEventManager::Instance();
    events.VehicleFinishedRace.Raise(&veh);
    if (!veh.m_isAI) GameEventManager::Instance().OnPlayerFinishedRace();
}
