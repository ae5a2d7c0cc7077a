/*
 * Breaks the obstacle once a bike runs into it: the count and the wear go to the bike first, then
 * the whole model is swapped for its fragments, and those are thrown. ResetObstacle takes the same
 * way back before the obstacle is used again.
 */
#include "ObstacleBreakableStatic.h"

#include "LoosePart.h"
#include "engine/core/Object.h"
#include "engine/physics/Collider.h"
#include "game/presentation/effects/eVFXName.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

template <class Action>
void ObstacleBreakableStatic::ForPieces(Action action) const {
    for (std::size_t i = 0; i < m_fragments->GetChildCount(); ++i) action(*m_fragments->GetChild(i).Get<LoosePart>());
}

void ObstacleBreakableStatic::ShowBroken(bool isBroken) {
    m_visualSingleObject->SetActive(!isBroken);
    m_fragments->SetActive(isBroken);
    GetObject().Get<Collider>()->SetEnabled(!isBroken); // nobody runs into what is broken
}

void ObstacleBreakableStatic::OnBikeHit(Vehicle& bike) {
    VehicleUpdater& hub = *bike.VEHICLE_UPDATER;
    ++hub.m_breakableObsHitCount;
    hub.m_totalVehicleRepairDamageTaken += hub.m_allVehicleManager.m_vehRepairDamageParam.m_collBreakableObs;
    ShowBroken(true);
    // By now the damage is counted and the collider is off, so only the show is dropped. A later
    // reset works all the same, since ShowBroken sets both objects anew.
    if (!hub.m_isInRangeOfMainPlayer) return m_fragments->SetActive(false); // nobody sees them fly
    // With an m_currentSpeed of 20 the pieces get 20 * 0.25 = 5 along the bike's forward
    // direction.
    const Vec3 velocity = bike.GetPose().Forward() * (hub.m_currentSpeed * HitForce);
    ForPieces([&, from = bike.GetPosition()](LoosePart& piece) { piece.Fly(velocity, from, m_disablDelay); });
    ShowHit(bike, eVFXName::VFX_Envo_TBD_3);
}

void ObstacleBreakableStatic::ResetObstacle() {
    ForPieces([](LoosePart& piece) { piece.Return(); });
    ShowBroken(false);
}
