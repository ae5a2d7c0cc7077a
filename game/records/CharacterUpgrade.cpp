#include "CharacterUpgrade.h"

#include <algorithm>

namespace NewMasterConfig {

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
