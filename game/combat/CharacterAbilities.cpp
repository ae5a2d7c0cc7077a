// The rider's special moves: who may start which, and what hits bring.
#include "Character.h"
#include "HypeController.h"

namespace Vask_Combat {

void Character::AttackOnOtherAI() {}
bool Character::StartAbility(int) { return false; }
bool Character::PerformAbilityOnPlayer() { return false; }
bool Character::CanForceChangeTargetOnOnPlayer() const { return !currentAbility; }
void Character::InvokeReversal() {}
void Character::OpponentStartedAbility(BaseAttack&) {}
void Character::OpponentStartedRangeAbility(BaseAttack&) {}
void Character::UpdateValAsPerModes(RPGStats&) {}
void Character::HypePickedUp(float aHypeVal) {
    if (m_hypeManager) m_hypeManager->HypePickedUp(aHypeVal);
}

} // namespace Vask_Combat
