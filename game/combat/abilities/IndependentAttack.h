#pragma once
// A move without a target.
#include "game/combat/BaseAttack.h"

namespace Vask_Combat {

class IndependentAttack : public BaseAttack {
public:
    void StartAbility(Vehicle* aTargetVehicle) override;
};

} // namespace Vask_Combat
