/*
 * Throws the whole thing at its first hit, by a bike or by traffic, and hides it m_disablDelay
 * seconds later. Both kinds of hit meet in KnockAway, where m_isGotHit lets one through until
 * ResetObstacle clears it.
 */
#include "ObstacleFlyAway.h"

#include "LoosePart.h"
#include "engine/core/Object.h"
#include "engine/physics/Collider.h"
#include "game/presentation/effects/eVFXName.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

void ObstacleFlyAway::OnBikeHit(Vehicle& bike) {
    if (!m_isGotHit) ShowHit(bike, eVFXName::VFX_Envo_TBD_2);
    KnockAway(bike.GetPose().Forward() * (bike.VEHICLE_UPDATER->m_currentSpeed * HitForce), bike.GetPosition());
}

void ObstacleFlyAway::OnDynamicVehicleHit(Vec3 velocity) {
    // The push comes from one velocity vector behind: at z = 50 with a velocity of 10 along z,
    // from lies at z = 40.
    KnockAway(velocity, GetObject().GetWorldPose().position - velocity);
}

void ObstacleFlyAway::KnockAway(Vec3 velocity, Vec3 from) {
    if (std::exchange(m_isGotHit, true)) return;
    GetObject().Get<Collider>()->SetEnabled(false); // whoever comes next rides past
    m_thing->Fly(velocity, from, m_disablDelay);
    Invoke(&ObstacleFlyAway::Vanish, m_disablDelay);
}

void ObstacleFlyAway::Vanish() { m_thing->GetObject().SetActive(false); }

void ObstacleFlyAway::ResetObstacle() {
    // A Vanish that is still pending would hide the thing at its next place.
    CancelInvoke();
    m_thing->Return();
    m_thing->GetObject().SetActive(true);
    GetObject().Get<Collider>()->SetEnabled(true);
    m_isGotHit = false;
}
