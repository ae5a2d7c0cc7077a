/*
 * Hides a collected pickup, mesh and collider together, and shows it again after its regeneration
 * time. One without such a time stays on the road.
 */
#include "PickUps.h"

#include "engine/core/Object.h"
#include "engine/physics/Collider.h"
#include "game/race/AllVehicleManager.h"

using namespace engine;

void PickUps::RegenPickup() {
    if (values.pickUpRegenTime <= 0) return;
    Show(false);
    StartRoutine(ComeBack());
}

// By the race's clock: a pause brings nothing back.
Routine PickUps::ComeBack() {
    const Ref<AllVehicleManager> race = AllVehicleManager::SharedInstance();
    // Collected at 40 seconds with 15 to wait, it is due at 55.
    const float due = race->m_raceTimer + values.pickUpRegenTime;
    co_await Until([race, due] { return race->m_raceTimer >= due; });
    ResetPickUp();
}

void PickUps::ResetPickUp() { Show(true); }

void PickUps::Show(bool isOnRoad) {
    m_isOnRoad = isOnRoad;
    if (meshObj) meshObj->SetActive(isOnRoad);
    if (pickUpCollider) pickUpCollider->SetEnabled(isOnRoad);
}
