// Badges for currencies that the player has gained but not looked at yet.
#include "CurrencyDataManager.h"
#include "engine/core/Json.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/records/VirtualCurrencyData.h"
#include "game/shell/GameManager.h"

#include <algorithm>

namespace {

struct CurrencyBadgeWrapper { // as stored
    std::vector<GameItem> currList;
    FIELDS(currList)
};

constexpr const char* BadgeKey = "CurrencyBadge";

bool IsOneOf(const std::string& id, std::span<const eCurrencyTypes> types) {
    return std::ranges::count(types, CurrencyDataManager::GetCurrencyType(id)) > 0;
}

} // namespace

// Amounts that arrive at the game's start are no gains.
void VirtualCurrencyData::UpdateGainedCurrency() {
    if (GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch) return LoadBadgeData();
    if (!myBadgeCollection) LoadBadgeData();
    if (!myBadgeCollection) myBadgeCollection.emplace();
    for (const auto& [id, units] : myCurrencies) {
        const eCurrencyTypes type = CurrencyDataManager::GetCurrencyType(id);
        const int gain = units - GetPreviousCurrency(id);
        if (type != eCurrencyTypes::COINS && type != eCurrencyTypes::GEMS && gain > 0) (*myBadgeCollection)[id] += gain;
    }
}

bool VirtualCurrencyData::ValidateBadgeInfo(std::span<const eCurrencyTypes> a_types) const {
    return myBadgeCollection && std::ranges::any_of(*myBadgeCollection, [a_types](const auto& badge) {
               return badge.second > 0 && IsOneOf(badge.first, a_types);
           });
}

bool VirtualCurrencyData::ValidateBadgeInfo(std::string_view a_id) const {
    const int* count = myBadgeCollection ? myBadgeCollection->Find(a_id) : nullptr;
    return count && *count > 0;
}

void VirtualCurrencyData::RemoveBadge(std::span<const eCurrencyTypes> a_types) {
    if (!myBadgeCollection) return;
    for (auto& [id, count] : *myBadgeCollection)
        if (IsOneOf(id, a_types)) count = 0;
}

void VirtualCurrencyData::RemoveBadge(std::string_view a_id) {
    if (int* count = myBadgeCollection ? myBadgeCollection->Find(a_id) : nullptr) *count = 0;
}

void VirtualCurrencyData::SaveBadgeData() const {
    if (!myBadgeCollection) return;
    CurrencyBadgeWrapper wrapper;
    for (const auto& [id, count] : *myBadgeCollection)
        if (count > 0) wrapper.currList.push_back({id, count});
    ServerSidePlayerPref::pInstance().SetString(BadgeKey, engine::ToJson(wrapper));
}

void VirtualCurrencyData::LoadBadgeData() {
    const auto wrapper = engine::FromJson<CurrencyBadgeWrapper>(ServerSidePlayerPref::pInstance().GetString(BadgeKey));
    if (!wrapper) return;
    myBadgeCollection.emplace();
    for (const GameItem& badge : wrapper->currList) (*myBadgeCollection)[badge.id] = badge.units;
}
