#include "Obstacle.h"

#include "game/presentation/effects/VFXManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

// Before the bike that hit it, and along with it: where it stood, the camera would ride through the flash.
void Obstacle::ShowHit(const Vehicle& bike, eVFXName effect) {
    const engine::Vec3 ahead(0, 0.7f, 1.7f);
    if (VFXManager::Instance && bike.VEHICLE_UPDATER->m_isInRangeOfMainPlayer)
        VFXManager::Instance->PlayVFX(effect, &bike.GetObject(), {.positionOffset = ahead});
}
