#include "MySuperStarGroup.h"

#include "MySuperStar.h"

#include <algorithm>

namespace NewMasterConfig {

GroupAbilityStats CharacterUpgradeStats::GetCopy() const { return {stat_name, prob, percent_inc}; }

GroupAbilityLevel Levels::GetCopy() const {
    GroupAbilityLevel copy{level, {}};
    for (const CharacterUpgradeStats& stat : stats) copy.m_stats.push_back(stat.GetCopy());
    return copy;
}

} // namespace NewMasterConfig

const GroupAbilityLevel* SuperStarGroupAbility::GetLevel(int a_level) const {
    const auto it = std::ranges::find(m_levels, a_level, &GroupAbilityLevel::m_level);
    return it == m_levels.end() ? nullptr : &*it;
}

MySuperStarGroup::MySuperStarGroup(const NewMasterConfig::CharacterUpgradeData& a_data)
    : m_characterShortName(a_data.group_name), m_enabled(a_data.enabled), m_is_male(a_data.is_male),
      m_characterClass(a_data.m_characterClass), m_allowedEnhancers(a_data.allowed_enhancers),
      m_allowedAbilityMetals(a_data.allowed_ability_metals), m_allowedTrainingCards(a_data.allowed_training_cards) {
    for (const auto& file : a_data.all_abilities) {
        m_allAbilities.push_back(
            {file.ability_id, file.ability_name, file.ability_desc, file.hype_to_activate_ability, file.image_url, {}});
        for (const auto& level : file.levels) m_allAbilities.back().m_levels.push_back(level.GetCopy());
    }
}

const SuperStarGroupAbility* MySuperStarGroup::GetAbility(std::string_view a_abilityId) const {
    const auto it = std::ranges::find(m_allAbilities, a_abilityId, &SuperStarGroupAbility::m_ability_id);
    return it == m_allAbilities.end() ? nullptr : &*it;
}

std::vector<const SuperStarGroupAbility*>
MySuperStarGroup::GetAbilityForCharacter(const MySuperStar& a_character) const {
    std::vector<const SuperStarGroupAbility*> abilities;
    for (const std::string& id : a_character.m_abilityNames)
        if (const auto* ability = GetAbility(id)) abilities.push_back(ability);
    return abilities;
}

bool MySuperStarGroup::IsCardAllowed(std::string_view a_cardType) const {
    return std::ranges::count(m_allowedTrainingCards, a_cardType) > 0;
}
