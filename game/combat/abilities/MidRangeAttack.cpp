#include "MidRangeAttack.h"

#include "AbilityRecord.h"
#include "game/combat/Character.h"
#include "game/combat/CombatTest.h"
#include "game/combat/body/FightMoves.h"
#include "game/combat/body/RiderRig.h"
#include "game/vehicles/Vehicle.h"

namespace Vask_Combat {

void MidRangeAttack::StartAbility(Vehicle* aTargetVehicle) {
    BaseAttack::StartAbility(aTargetVehicle);
    Play(m_record->waits);
    if (mTargetCharScript) mTargetCharScript->TargetedByOpponentAction.Raise();
}

bool MidRangeAttack::ChangeOpponent(Vehicle& aTarget) {
    if (abilityState == AbilityState::Action || mReversalInvoked || aTarget.m_playerCharacter == mTargetCharScript)
        return false;
    ChangeTarget(aTarget);
    if (abilityState == AbilityState::ActionPrep) OpenReversal();
    return true;
}

void MidRangeAttack::StartMidRangeAction() {
    if (abilityState == AbilityState::Prep) BeginPhase(AbilityState::WaitingForAction);
}

void MidRangeAttack::Advance() {
    const float wait =
        engine::Lerp(m_record->minWaitForAction, m_record->maxWaitForAction, m_record->normalizedWaitForAction);
    if (abilityState == AbilityState::Prep && mPhaseTime > m_record->cancelTime) CancelMove();
    else if (abilityState == AbilityState::WaitingForAction && mPhaseTime >= wait) StartActionAfterWait();
}

void MidRangeAttack::StartActionAfterWait() {
    BeginPhase(AbilityState::ActionPrep);
    mPlayerCharScript->SetCharState(Character::CharacterState::Attack);
    Play(m_move->name);
    if (CombatTest* test = CombatTest::Watching(*mPlayerCharScript)) test->ActionStarted(*this);
    if (mTargetCharScript) OpenReversal();
    KeepOpponentBeside();
}

bool MidRangeAttack::ReversalInvoked() {
    if (!AcceptReversal(AbilityState::ActionPrep)) return false;
    mPlayerCharScript->SetCharState(Character::CharacterState::InAttack);
    return true;
}

void MidRangeAttack::StartReversalRagdollReaction() {
    if (mReversalInvoked) mPlayerCharScript->EnableRagdoll();
}

// In some moves the attacker leaps over before the hit.
void MidRangeAttack::AttachAndOffsetPlayer(float seconds) {
    constexpr float HopHeight = 0.55f; // metres
    // GetOffset is for a victim that is pulled over; here the attacker moves instead.
    mPlayerCharScript->GetRig().MoveTo(&mTargetCharScript->GetRig(), seconds, HopHeight,
                                       GetOffset() * engine::Vec3(-1, 1, 1));
    mPlayerCharScript->mbikeDetached = true;
    HoldTargetBike();
}

void MidRangeAttack::StartReactionOnOpponent() {
    if (mReversalInvoked) return;
    if (abilityState != AbilityState::Action) HoldTargetBike();
    StrikeTarget();
}

bool MidRangeAttack::CancelMove() { return abilityState != AbilityState::WaitingForAction && GiveUp(); }

} // namespace Vask_Combat
