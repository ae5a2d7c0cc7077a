#include "VirtualCurrencyData.h"

#include "engine/core/Json.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/content/CurrencyDataManager.h"
#include "game/shell/GameManager.h"

#include <algorithm>

namespace {

struct CurrencyBadgeWrapper { // as stored
    std::vector<GameItem> currList;
    FIELDS(currList)
};

constexpr const char* BadgeKey = "CurrencyBadge";

int UnitsOf(const engine::Table<int>& amounts, std::string_view id) {
    const int* units = amounts.Find(id);
    return units ? *units : 0;
}

bool IsOneOf(const std::string& id, std::span<const eCurrencyTypes> types) {
    return std::ranges::count(types, CurrencyDataManager::GetCurrencyType(id)) > 0;
}

} // namespace

void VirtualCurrencyData::UpdateAllCurrencies(const std::vector<GameItem>* a_currencies) {
    if (!a_currencies) return;
    currencies = *a_currencies;
    Apply();
}

void VirtualCurrencyData::AddCurrency(const GameItem& a_item) {
    for (GameItem& currency : currencies)
        if (currency.id == a_item.id) currency.units += a_item.units;
    Apply();
}

void VirtualCurrencyData::Apply() {
    myCurrencies_previous = std::exchange(myCurrencies, {});
    for (const GameItem& currency : currencies) myCurrencies[currency.id] = currency.units;
    OnCurrencyUpdated.Raise();
    UpdateGainedCurrency();
}

// What the player has at the start of the game was not gained in it.
void VirtualCurrencyData::UpdateGainedCurrency() {
    if (GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch) return LoadBadgeData();
    if (!myBadgeCollection) LoadBadgeData();
    if (!myBadgeCollection) myBadgeCollection.emplace();
    for (const auto& [id, units] : myCurrencies) {
        const eCurrencyTypes type = CurrencyDataManager::GetCurrencyType(id);
        const int gain = units - UnitsOf(myCurrencies_previous, id);
        if (type != eCurrencyTypes::COINS && type != eCurrencyTypes::GEMS && gain > 0) (*myBadgeCollection)[id] += gain;
    }
}

void VirtualCurrencyData::ContinueFrom(const VirtualCurrencyData& a_earlier) {
    myCurrencies = a_earlier.myCurrencies;
    myBadgeCollection = a_earlier.myBadgeCollection;
    Apply();
}

int VirtualCurrencyData::GetCurrency(std::string_view a_id) const { return UnitsOf(myCurrencies, a_id); }
int VirtualCurrencyData::GetPreviousCurrency(std::string_view a_id) const {
    return UnitsOf(myCurrencies_previous, a_id);
}

ItemList VirtualCurrencyData::FindAll(std::string_view a_part) const {
    std::vector<GameItem> found;
    std::ranges::copy_if(currencies, std::back_inserter(found),
                         [a_part](const GameItem& item) { return item.id.find(a_part) != item.id.npos; });
    return found.empty() ? ItemList() : found;
}

ItemList VirtualCurrencyData::GetAllEnHancers() const { return FindAll("ENHANCER"); }
ItemList VirtualCurrencyData::GetAllTrainingCards() const { return FindAll("TRAINING"); }
ItemList VirtualCurrencyData::GetAllUpgradeMetals() const { return FindAll("METAL"); }

std::vector<GameItem> VirtualCurrencyData::GetMultipleCurrencies(const std::vector<std::string>& a_ids) const {
    std::vector<GameItem> found;
    std::ranges::copy_if(currencies, std::back_inserter(found),
                         [&](const GameItem& item) { return std::ranges::count(a_ids, item.id) > 0; });
    return found;
}

bool VirtualCurrencyData::ValidateBadgeInfo(std::span<const eCurrencyTypes> a_types) const {
    return myBadgeCollection && std::ranges::any_of(*myBadgeCollection, [a_types](const auto& badge) {
               return badge.second > 0 && IsOneOf(badge.first, a_types);
           });
}

bool VirtualCurrencyData::ValidateBadgeInfo(std::string_view a_id) const {
    return myBadgeCollection && UnitsOf(*myBadgeCollection, a_id) > 0;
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
