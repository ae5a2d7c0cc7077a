#include "BaseAttack.h"

#include "Character.h"
#include "game/vehicles/Vehicle.h"

namespace Vask_Combat {

void BaseAttack::InitializeAbility(const SO_AbilityPropertyData& aAbilityData, Character& aMyCharacter) {
    mPlayerCharScript = &aMyCharacter;
    abilityDamagePercent = aAbilityData.m_abilityDamage;
    abilityName = aAbilityData.m_abilityDisplayName;
}

float BaseAttack::GetAbilityDamage() const {
    return abilityDamagePercent / 100 * static_cast<float>(mPlayerCharScript->GetVehicle().m_damage);
}

} // namespace Vask_Combat
