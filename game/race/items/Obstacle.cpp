#include "Obstacle.h"

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "game/presentation/effects/VFXManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

// The effect moves along with the bike: at the obstacle's place the camera would ride through it. It stays beyond the
// bike, or a fight that is filmed from ahead would disappear behind it.
void Obstacle::ShowHit(const Vehicle& bike, eVFXName effect) {
    if (!VFXManager::Instance || !bike.VEHICLE_UPDATER->m_isInRangeOfMainPlayer) return;
    const engine::Camera* camera = engine::Camera::Main();
    const bool isFromAhead =
        camera && glm::dot(camera->GetObject().GetWorldPose().Forward(), bike.GetPose().Forward()) < 0;
    VFXManager::Instance->PlayVFX(effect, &bike.GetObject(), {.positionOffset = {0, 0.7f, isFromAhead ? -1.7f : 1.7f}});
}

void Obstacle::StandFirm(Vehicle& bike) {
    VehicleUpdater& hub = *bike.VEHICLE_UPDATER;
    ++hub.m_nonBreakableObsHitCount;
    hub.m_totalVehicleRepairDamageTaken += hub.m_allVehicleManager.m_vehRepairDamageParam.m_collNonBreakableObs;
    ShowHit(bike, eVFXName::VFX_Bike_TBD_3);
}
