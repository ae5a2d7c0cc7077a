#pragma once
// Something on the track that bikes collect.
#include "engine/core/Component.h"
#include "engine/core/Names.h"

NAMED_ENUM(PICKUP_TYPE, eHealth, eNitro, eMoney, eHype)

class PickUps : public engine::Component {
public:
    PICKUP_TYPE m_pickUpType = PICKUP_TYPE::eHealth;
    float pickUpValue = 0;
    void RegenPickup() {} // comes back later
};
