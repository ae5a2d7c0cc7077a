#pragma once
// Gets ready, waits until its target is beside it, and pulls it over or hops onto its bike.
#include "game/combat/BaseAttack.h"

namespace Vask_Combat {

class MidRangeAttack : public BaseAttack {
public:
    void StartAbility(Vehicle* aTargetVehicle) override;
    void StartMidRangeAction() override; // the target is near
    void StartReactionOnOpponent() override;
    bool ChangeOpponent(Vehicle& aTarget) override;
    bool CancelMove() override;
    void AttachAndOffsetPlayer(float seconds) override;
    bool ReversalInvoked() override;
    void StartReversalRagdollReaction() override;

protected:
    void Advance() override;

private:
    void StartActionAfterWait();
};

} // namespace Vask_Combat
