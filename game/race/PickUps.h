#pragma once
// Something on the track that bikes collect.
#include "engine/core/Component.h"
#include "engine/core/Names.h"

NAMED_ENUM(PICKUP_TYPE, eHealth, eNitro, eMoney, eHype)

class PickUps : public engine::Component {
public:
    PICKUP_TYPE m_pickUpType = PICKUP_TYPE::eHealth;
    float pickUpValue = 0;
    bool m_isOnRoad = true; // can be collected now
    void RegenPickup() {}   // comes back later
};
