/*
 * Counts a hit on an obstacle that doesn't give way, adds the race's wear for it to the bike and
 * shows the effect; the obstacle itself is left as it was.
 */
#include "ObstacleNonBreakableDynamic.h"
#include "ObstacleNonBreakableStatic.h"
#include "game/presentation/effects/eVFXName.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

namespace {
void WearOut(VehicleUpdater& hub) {
    ++hub.m_nonBreakableObsHitCount;
    hub.m_totalVehicleRepairDamageTaken += hub.m_allVehicleManager.m_vehRepairDamageParam.m_collNonBreakableObs;
}
} // namespace

void ObstacleNonBreakableStatic::OnBikeHit(Vehicle& bike) {
    WearOut(*bike.VEHICLE_UPDATER);
    ShowHit(bike, eVFXName::VFX_Bike_TBD_3);
}

void ObstacleNonBreakableDynamic::OnBikeHit(Vehicle& bike) {
    WearOut(*bike.VEHICLE_UPDATER);
    ShowHit(bike, eVFXName::VFX_Bike_TBD_3);
}
