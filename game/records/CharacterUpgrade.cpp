#include "CharacterUpgrade.h"

#include "game/progression/MySuperStarGroup.h"

#include <algorithm>

namespace NewMasterConfig {

GroupAbilityStats CharacterUpgradeStats::GetCopy() const { return {stat_name, prob, percent_inc}; }

GroupAbilityLevel Levels::GetCopy() const {
    GroupAbilityLevel copy{level, {}};
    for (const CharacterUpgradeStats& stat : stats) copy.m_stats.push_back(stat.GetCopy());
    return copy;
}

void CharacterUpgradeData::MapInfo() {
    std::erase(stars, nullptr);
    m_characterClass = stars.empty() ? "" : stars.front()->data.character_class;
    m_allCharacterDict.Clear();
    for (const auto& edition : stars) {
        edition->m_characterShortName = group_name;
        edition->m_enabled = enabled;
        edition->m_is_male = is_male;
        auto& known = m_allCharacterDict[edition->data.character_id];
        if (!known) known = edition;
    }
}

const All_abilities* CharacterUpgradeData::GetAbility(std::string_view a_abilityId) const {
    const auto it = std::ranges::find(all_abilities, a_abilityId, &All_abilities::ability_id);
    return it == all_abilities.end() ? nullptr : &*it;
}

} // namespace NewMasterConfig
