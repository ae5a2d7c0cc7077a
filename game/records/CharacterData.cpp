#include "CharacterData.h"

#include <algorithm>

using namespace NewMasterConfig;

bool CharacterData::IsAllProcessDone() const {
    return m_isDataProcessTraining && m_isDataProcessQuality && m_isDataProcessAbility && m_isDataProcessCharacter;
}

const std::vector<std::shared_ptr<Stars>>& CharacterData::GetAllSuperStars() {
    if (m_allSuperStarsList.empty())
        for (const CharacterUpgradeData& group : m_characterDataList)
            for (const auto& [id, edition] : group.m_allCharacterDict) m_allSuperStarsList.push_back(edition);
    return m_allSuperStarsList;
}

const Stars* CharacterData::FindCharacter(std::string_view a_characterId) const {
    for (const CharacterUpgradeData& group : m_characterDataList)
        if (const auto* edition = group.m_allCharacterDict.Find(a_characterId)) return edition->get();
    return nullptr;
}

const Stars* CharacterData::FindCharacter(std::string_view a_characterId, std::string_view a_shortName) const {
    for (const CharacterUpgradeData& group : m_characterDataList) {
        const auto* edition = group.group_name == a_shortName ? group.m_allCharacterDict.Find(a_characterId) : nullptr;
        if (edition) return edition->get();
    }
    return nullptr;
}

const Quality_config* CharacterData::GetQualityConfig(int a_level) const {
    const auto& table = m_characterQualityUpgrade.quality_config;
    const auto it = std::ranges::find(table, a_level, &Quality_config::level);
    return it == table.end() ? nullptr : &*it;
}

std::string CharacterData::GetCharacterShortName(std::string_view a_value) {
    for (int part = 0; part < 2; ++part) {
        const std::size_t end = a_value.rfind('_');
        if (end == a_value.npos) return "";
        a_value = a_value.substr(0, end);
    }
    const std::size_t begin = a_value.find_first_not_of('_');
    return begin == a_value.npos ? "" : std::string(a_value.substr(begin, a_value.find_last_not_of('_') + 1 - begin));
}
