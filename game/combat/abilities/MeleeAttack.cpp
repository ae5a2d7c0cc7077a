#include "MeleeAttack.h"

#include "game/combat/Character.h"
#include "game/combat/body/FightMoves.h"
#include "game/vehicles/Vehicle.h"

namespace Vask_Combat {

void MeleeAttack::StartAbility(Vehicle* aTargetVehicle) {
    BaseAttack::StartAbility(aTargetVehicle);
    Play(m_move->name);
    if (mTargetCharScript) OpenReversal();
    KeepOpponentBeside();
}

bool MeleeAttack::ChangeOpponent(Vehicle& aTarget) {
    if (abilityState != AbilityState::Prep || mReversalInvoked || aTarget.m_playerCharacter == mTargetCharScript)
        return false;
    ChangeTarget(aTarget);
    OpenReversal();
    return true;
}

bool MeleeAttack::ReversalInvoked() {
    if (!AcceptReversal(AbilityState::Prep)) return false;
    mPlayerCharScript->SetCharState(Character::CharacterState::InAttack);
    return true;
}

void MeleeAttack::StartReactionOnOpponent() {
    if (mReversalInvoked) return;
    HoldTargetBike();
    StrikeTarget();
}

bool MeleeAttack::CancelMove() { return abilityState == AbilityState::Prep && GiveUp(); }

} // namespace Vask_Combat
