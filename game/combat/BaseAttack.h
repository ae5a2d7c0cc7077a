#pragma once
// One ability of a rider, and how far it is.
#include "engine/core/Life.h"
#include "engine/core/Names.h"

namespace Vask_Combat {

NAMED_ENUM(AbilityBasicTypes, Melee, Mid_Range, Long_Range, Independent)
NAMED_ENUM(AbilityState, None, Prep, Action, Reset)

class BaseAttack : public engine::Living {
public:
    AbilityBasicTypes m_abilityType = AbilityBasicTypes::Melee;
    AbilityState m_abilityState = AbilityState::None;
    std::string m_icon = "fist"; // the theme's
    float m_fillAmount = 0;      // of the hype that it needs, 0..1
};

} // namespace Vask_Combat
