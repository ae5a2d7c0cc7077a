#include "CharacterBadge.h"

#include "engine/core/Json.h"
#include "game/backend/ServerSidePlayerPref.h"

namespace {

struct CharacterbadgeInfo {
    std::string m_characterId;
    bool m_isNewCharacter = false;
    FIELDS(m_characterId, m_isNewCharacter)
};

struct CharacterBadgeWrapper { // as stored
    std::vector<CharacterbadgeInfo> m_badgeList;
    FIELDS(m_badgeList)
};

constexpr const char* BadgeKey = "CharacterBadge";

} // namespace

void CharacterBadge::Load() {
    const auto wrapper = engine::FromJson<CharacterBadgeWrapper>(ServerSidePlayerPref::pInstance().GetString(BadgeKey));
    if (!wrapper) return;
    m_badgeDict.clear();
    for (const CharacterbadgeInfo& badge : wrapper->m_badgeList)
        m_badgeDict[badge.m_characterId] = badge.m_isNewCharacter;
}

void CharacterBadge::Save() const {
    if (m_badgeDict.empty()) return;
    CharacterBadgeWrapper wrapper;
    for (const std::string& id : GetActiveBadges()) wrapper.m_badgeList.push_back({id, true});
    ServerSidePlayerPref::pInstance().SetString(BadgeKey, engine::ToJson(wrapper));
}

void CharacterBadge::RemoveBadge(const std::string& a_carId) {
    if (const auto badge = m_badgeDict.find(a_carId); badge != m_badgeDict.end()) badge->second = false;
}

bool CharacterBadge::ValidateBadge(std::string_view a_charId) const {
    const auto badge = m_badgeDict.find(a_charId);
    return badge != m_badgeDict.end() && badge->second;
}

std::vector<std::string> CharacterBadge::GetActiveBadges() const {
    std::vector<std::string> active;
    for (const auto& [id, isNew] : m_badgeDict)
        if (isNew) active.push_back(id);
    return active;
}
