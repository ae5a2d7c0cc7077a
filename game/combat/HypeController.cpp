#include "HypeController.h"

namespace Vask_Combat {

HypeController::HypeController(Character& character) : m_character(character) {}
void HypeController::CustomUpdate() {}
bool HypeController::CanPerformAbility(const BaseAttack&) const { return false; }
float HypeController::GetAbilityFillAmount(const BaseAttack&) const { return 0; }
void HypeController::FillAbilityHypeByPercentage(const BaseAttack&, float) {}
void HypeController::HypePickedUp(float) {}

} // namespace Vask_Combat
