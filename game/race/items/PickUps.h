#pragma once
// Something on the road that bikes collect by riding through it. What it gives is applied by the bike.
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Names.h"
#include "engine/core/Transform.h"

namespace engine {
class Collider;
}

NAMED_ENUM(PICKUP_TYPE, eHealth, eNitro, eMoney, eHype)

struct PickupValues {
    int cpIndex = -1; // place of its checkpoint in the track's list
    engine::Vec3 pickUpPos{0};
    engine::Quat pickUpRot{1, 0, 0, 0};
    PICKUP_TYPE pickUpType = PICKUP_TYPE::eHealth;
    float pickUpValue = 30;    // percent of health, seconds of boost, money, or hype
    float pickUpRegenTime = 0; // seconds until it is back; 0: it never goes away
};

class PickUps : public engine::Component {
public:
    PickupValues values;
    engine::Ref<engine::Object> meshObj;
    engine::Ref<engine::Collider> pickUpCollider;
    engine::Colour m_light; // the colour that tells its type
    bool m_isOnRoad = true; // can be collected now

    void RegenPickup(); // it was collected
    void ResetPickUp();

private:
    engine::Routine ComeBack();
    void Show(bool isOnRoad);
};
