#pragma once
// A special move against the rider alongside.
#include "game/combat/BaseAttack.h"

namespace Vask_Combat {

class MeleeAttack : public BaseAttack {
public:
    void StartAbility(Vehicle* aTargetVehicle) override;
    void StartReactionOnOpponent() override;
    bool ChangeOpponent(Vehicle& aTarget) override;
    bool CancelMove() override;
    bool ReversalInvoked() override;
};

} // namespace Vask_Combat
