#include "GameAbilityCollection.h"

#include <algorithm>

namespace {

template <class Condition>
const GameAbilityLevel* FindHighest(const GameAbility* ability, Condition condition) {
    const GameAbilityLevel* highest = nullptr;
    if (ability)
        for (const GameAbilityLevel& level : ability->m_abilityLevels)
            if (condition(level) && (!highest || level.m_level > highest->m_level)) highest = &level;
    return highest;
}

} // namespace

const GameAbilityLevel* GameAbility::GetAbilityLevel(int a_abilityLevel) const {
    const auto it = std::ranges::find(m_abilityLevels, a_abilityLevel, &GameAbilityLevel::m_level);
    return it == m_abilityLevels.end() ? nullptr : &*it;
}

void GameAbilityCollection::PolulateData(const NewMasterConfig::CharacterAbilityUpgradeData& a_abilityData) {
    m_abilityCollection.clear();
    for (const auto& entry : a_abilityData.ability_data) {
        GameAbility& ability = m_abilityCollection.emplace_back(GameAbility{entry.id, {}});
        for (const auto& level : entry.level_details)
            ability.m_abilityLevels.push_back({level.level, level.minimum_quality_level, level.coin_cost,
                                               level.common_metals, level.class_metals, level.superstar_metals});
    }
}

const GameAbility* GameAbilityCollection::GetAbility(std::string_view a_id) const {
    const auto it = std::ranges::find(m_abilityCollection, a_id, &GameAbility::m_abilityId);
    return it == m_abilityCollection.end() ? nullptr : &*it;
}

const GameAbilityLevel* GameAbilityCollection::GetAbilityLevel(std::string_view a_abilityId, int a_abilityLevel) const {
    const GameAbility* ability = GetAbility(a_abilityId);
    return ability ? ability->GetAbilityLevel(a_abilityLevel) : nullptr;
}

const GameAbilityLevel* GameAbilityCollection::GetMaxAbilityLevelForQuality(std::string_view a_id,
                                                                            int a_qualityLevel) const {
    return FindHighest(GetAbility(a_id),
                       [a_qualityLevel](const auto& level) { return level.m_minimum_quality_level == a_qualityLevel; });
}

const GameAbilityLevel* GameAbilityCollection::GetHighestOpenLevel(std::string_view a_id, int a_qualityLevel) const {
    return FindHighest(GetAbility(a_id),
                       [a_qualityLevel](const auto& level) { return level.m_minimum_quality_level <= a_qualityLevel; });
}
