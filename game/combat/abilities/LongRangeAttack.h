#pragma once
// Leaps from its bike onto a rider further away, throws him off, and leaps home.
#include "game/combat/BaseAttack.h"

namespace Vask_Combat {

class LongRangeAttack : public BaseAttack {
public:
    void StartAbility(Vehicle* aTargetVehicle) override; // needs a target
    void AttachAndOffsetPlayer(float seconds) override;  // leaves its bike
    void StartReactionOnOpponent() override;             // lands
    void FallBothPlayers() override;
    void GetPlayerBackToBike(float seconds) override;
    bool CancelMove() override;
    bool ReversalInvoked() override;
    void StartReversalRagdollReaction() override;
    void Drop() override;

protected:
    void Advance() override;

private:
    float FindWay() const;    // between the two bikes
    float FindArc() const;    // higher for a longer way
    void TakeTheBars();       // in the saddle again
    bool mRotStarted = false; // is in the air
    float mTargetSpeed = 0;   // when it left
    float m_homeTime = 0;     // the mPhaseTime at which it sits in its saddle again; 0: it isn't on its way there
};

} // namespace Vask_Combat
