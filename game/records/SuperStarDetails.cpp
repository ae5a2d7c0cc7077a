#include "SuperStarDetails.h"

#include <algorithm>

const Ability* SuperStarDetails::GetAbilityById(std::string_view a_abilityId) const {
    if (!abilities) return nullptr;
    const auto it = std::ranges::find(*abilities, a_abilityId, &Ability::id);
    return it == abilities->end() ? nullptr : &*it;
}
