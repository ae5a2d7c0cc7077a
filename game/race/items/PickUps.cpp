#include "PickUps.h"

#include "engine/core/Object.h"
#include "engine/physics/Collider.h"

void PickUps::RegenPickup() {
    if (values.pickUpRegenTime <= 0) return;
    Show(false);
    Invoke(&PickUps::ResetPickUp, values.pickUpRegenTime);
}

void PickUps::ResetPickUp() { Show(true); }

void PickUps::Show(bool isOnRoad) {
    m_isOnRoad = isOnRoad;
    if (meshObj) meshObj->SetActive(isOnRoad);
    if (pickUpCollider) pickUpCollider->SetEnabled(isOnRoad);
}
