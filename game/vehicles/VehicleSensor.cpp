#include "VehicleSensor.h"

#include "Vehicle.h"
#include "VehicleEventManager.h"
#include "VehicleUpdater.h"
#include "engine/core/Object.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/ai/AIGroup.h"
#include "game/vehicles/ai/VehicleAIGroupManager.h"
#include "game/vehicles/ai/VehicleCombatManager.h"

#include <cstdlib>

using namespace engine;

namespace {
constexpr float MostSecondsOutside = 0.5f;
}

void VehicleSensor::FixedUpdate() {
    CheckPoint& here = *m_vehicleUpdater->m_currentCheckPoint;
    const Vec3 point = m_vehicleUpdater->m_vehicle->m_sensorPoint->GetWorldPose().position;
    for (const int steps : {0, 1, -1, 2, 3, -2}) {
        CheckPoint& there = steps < 0 ? here.Previous(-steps) : here.Next(steps);
        if (!there.IsInside(point)) continue;
        m_outsideCPTimer = 0;
        if (steps > 0) MoveAhead(steps);
        if (steps < 0) MoveBack(-steps);
        if (steps != 0) OnCheckPointChange(steps);
        return;
    }
    m_outsideCPTimer += m_vehicleUpdater->m_allVehicleManager.m_stepTime;
    if (m_outsideCPTimer <= MostSecondsOutside) return;
    m_outsideCPTimer = 0;
    m_vehicleUpdater->ResetVehicleToCurrentCP();
}

// The checkpoint that adds a lap when entered: the start while the bike is still behind it, then the finish.
CheckPoint& VehicleSensor::GetLapCheckPoint() const {
    const AllVehicleManager& manager = m_vehicleUpdater->m_allVehicleManager;
    return m_vehicleUpdater->m_currentLapCount < 0 ? *manager.m_raceStartCheckPoint : *manager.m_raceEndCheckPoint;
}

void VehicleSensor::MoveAhead(int steps) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    CheckPoint& from = *hub.m_currentCheckPoint;
    const CheckPoint& lapCheckPoint = GetLapCheckPoint();
    hub.m_currentCheckPoint = &from.Next(steps);
    if (hub.m_vehicle->m_isAI && hub.m_currentCheckPoint->m_enableAIBoostBest) hub.ApplyAIBoostBest();
    if (hub.m_vehicle->m_isAI && hub.m_currentCheckPoint->m_enableAIBoostWorst) hub.ApplyAIBoostWorst();
    for (int step = 1; step <= steps; ++step)
        if (&from.Next(step) == &lapCheckPoint) {
            ++hub.m_currentLapCount;
            LapCountIncremented();
        }
}

void VehicleSensor::MoveBack(int steps) {
    CheckPoint& from = *m_vehicleUpdater->m_currentCheckPoint;
    const CheckPoint& beforeLap = GetLapCheckPoint().Previous();
    m_vehicleUpdater->m_currentCheckPoint = &from.Previous(steps);
    for (int step = 1; step <= steps; ++step)
        if (&from.Previous(step) == &beforeLap) --m_vehicleUpdater->m_currentLapCount;
}

void VehicleSensor::LapCountIncremented() {
    VehicleUpdater& hub = *m_vehicleUpdater;
    if (hub.m_currentLapCount <= 0) return;
    if (!hub.m_vehicle->m_isAI) hub.m_vehicle->VEHICLE_EVENT_MANAGER->OnLapCompleted(hub.m_currentLapCount);
    const auto lap = static_cast<std::size_t>(hub.m_currentLapCount - 1);
    if (hub.m_allVehicleManager.m_raceModeType == RACE_MODE_TYPES::eLAP_BASED &&
        lap < hub.m_lapCompletionTimerObject.size() && !hub.m_lapCompletionTimerObject[lap].m_isTimerValueUpdated) {
        hub.m_lapCompletionTimerObject[lap].UpdateLapCompleteTimerValue(hub.m_currentLapCount, hub.m_currentLapTimer);
        hub.m_currentLapTimer = 0;
    }
    hub.m_allVehicleManager.m_allVehicleHelper->OnLapCompleted(*hub.m_vehicle);
}

bool VehicleSensor::IsPlayerBehindGroupTarget() const {
    const AllVehicleManager& manager = m_vehicleUpdater->m_allVehicleManager;
    const VehicleUpdater& player = *manager.m_playerVehicle->VEHICLE_UPDATER;
    const AIGroup* group = manager.m_vehicleAIGroupManager->GetGroupToChangeTargetCheckPoint();
    if (!group) return true;
    return std::pair(player.m_currentLapCount, player.m_currentCheckPoint->m_ingameListIndex) <
           std::pair(group->m_currentLapCount, group->m_targetCheckPoint->m_ingameListIndex);
}

// Keeps the AI groups' targets ahead of the player, and has obstacles laid out around him.
void VehicleSensor::OnPlayerChange(int cpChangeOffset) {
    const AllVehicleManager& manager = m_vehicleUpdater->m_allVehicleManager;
    VehicleAIGroupManager& groups = *manager.m_vehicleAIGroupManager;
    const AIGroup* group = groups.GetGroupToChangeTargetCheckPoint();
    if (group && group->m_targetCheckPoint == m_vehicleUpdater->m_currentCheckPoint) groups.UpdateGroupTarget();
    else
        for (int i = 0; i < manager.m_totalCheckPoints && !IsPlayerBehindGroupTarget(); ++i) groups.UpdateGroupTarget();
    manager.m_vehicleCombatManager->UpdatePlayerProgressCompletePercentageCheckPoint();
    const GameEventManager& race = GameEventManager::Instance();
    const Event<>& change = cpChangeOffset > 0 ? race.PlayerCPChangedFront : race.PlayerCPChangedBack;
    for (int i = 0; i < std::abs(cpChangeOffset); ++i) change.Raise();
}

void VehicleSensor::OnCheckPointChange(int cpChangeOffset) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    if (!hub.m_vehicle->m_isAI) OnPlayerChange(cpChangeOffset);
    if (const AIGroup* group = hub.m_aiGroup.get(); group && group->m_targetCheckPoint)
        hub.m_groupCPdifference =
            group->m_targetCheckPoint->m_ingameListIndex - hub.m_currentCheckPoint->m_ingameListIndex +
            hub.m_allVehicleManager.m_totalCheckPoints * (group->m_currentLapCount - hub.m_currentLapCount);
    hub.m_vehicle->UpdateAISkillValue();
    const bool isRacing = !hub.m_hasCompletedRace && !hub.m_hasEliminatedFromRace;
    if (hub.m_allVehicleManager.m_raceModeType == RACE_MODE_TYPES::eLAP_BASED && isRacing &&
        hub.m_currentLapCount >= hub.m_allVehicleManager.m_totalLapCount)
        hub.FinishedRace();
    hub.m_vehicle->VEHICLE_EVENT_MANAGER->OnCheckPointChanged(hub.m_currentCheckPoint);
}

void VehicleSensor::IncrementCPByCount(int counter) {
    VehicleUpdater& hub = *m_vehicleUpdater;
    const AllVehicleManager& manager = hub.m_allVehicleManager;
    const CheckPoint *finish = manager.m_raceEndCheckPoint, *lapCheckPoint = &GetLapCheckPoint();
    const bool isLastLap = hub.m_currentLapCount + 1 == manager.m_totalLapCount;
    int steps = 0, laps = 0;
    CheckPoint* there = hub.m_currentCheckPoint;
    // One lap at most, should no checkpoint allow a respawn.
    while (steps < counter || (there->m_dontRespawnHere && steps < manager.m_totalCheckPoints)) {
        CheckPoint& next = there->Next();
        if (&next == finish && isLastLap) break;
        if (&next == lapCheckPoint) ++laps;
        there = &next;
        ++steps;
    }
    hub.m_currentCheckPoint = there;
    hub.m_currentLapCount += laps;
    OnCheckPointChange(steps);
}
