#include "Obstacle.h"

#include "game/presentation/effects/VFXManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

void Obstacle::ShowHit(const Vehicle& bike, eVFXName effect, engine::Object& place) {
    if (VFXManager::Instance && bike.VEHICLE_UPDATER->m_isInRangeOfMainPlayer)
        VFXManager::Instance->PlayVFX(effect, &place);
}
