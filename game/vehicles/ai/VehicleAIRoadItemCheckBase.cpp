/*
 * Works out which checkpoint a rider steers for by stepping ahead from the bike's current one, and
 * tells from a dot product whether a place lies ahead of the bike.
 */
#include "VehicleAIRoadItemCheckBase.h"

#include "game/race/CheckPoint.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

CheckPoint& VehicleAIRoadItemCheckBase::GetCurrentCP() const { return *m_vehicle.VEHICLE_UPDATER->m_currentCheckPoint; }
CheckPoint& VehicleAIRoadItemCheckBase::GetDrivePointCP() const { return GetCurrentCP().Next(m_aimAhead); }

bool VehicleAIRoadItemCheckBase::IsInFront(engine::Vec3 place) const {
    const engine::Pose pose = m_vehicle.GetPose();
    return glm::dot(pose.Forward(), place - pose.position) > 0;
}
