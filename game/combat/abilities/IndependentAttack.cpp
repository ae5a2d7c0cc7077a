#include "IndependentAttack.h"

#include "game/combat/Character.h"
#include "game/combat/HypeController.h"
#include "game/combat/body/FightMoves.h"

namespace Vask_Combat {

void IndependentAttack::StartAbility(Vehicle*) {
    BaseAttack::StartAbility(nullptr);
    Play(m_move->name);
    if (mPlayerCharScript->m_hypeManager) mPlayerCharScript->m_hypeManager->OnAbilityExecution(this);
}

} // namespace Vask_Combat
