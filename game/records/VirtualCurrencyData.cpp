#include "VirtualCurrencyData.h"

#include <algorithm>

namespace {

int UnitsOf(const engine::Table<int>& amounts, std::string_view id) {
    const int* units = amounts.Find(id);
    return units ? *units : 0;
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
