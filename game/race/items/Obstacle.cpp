#include "Obstacle.h"

#include "game/presentation/effects/VFXManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

// The effect moves along in front of the bike: at the obstacle's place the camera would ride through it.
void Obstacle::ShowHit(const Vehicle& bike, eVFXName effect) {
    const engine::Vec3 ahead(0, 0.7f, 1.7f);
    if (VFXManager::Instance && bike.VEHICLE_UPDATER->m_isInRangeOfMainPlayer)
        VFXManager::Instance->PlayVFX(effect, &bike.GetObject(), {.positionOffset = ahead});
}
