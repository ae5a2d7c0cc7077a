#pragma once
// The wallet: what the player has of every virtual currency, as the server last said, and which gains the
// player has not looked at yet.
#include "CurrencyTypes.h"
#include "RewardItem.h"
#include "engine/core/Event.h"
#include "engine/core/Table.h"

#include <span>

class VirtualCurrencyData {
public:
    std::vector<GameItem> currencies; // the server's list
    FIELDS(currencies)

    static inline engine::Event<> OnCurrencyUpdated;

    void UpdateAllCurrencies(const std::vector<GameItem>* a_currencies);
    void AddCurrency(const GameItem& a_item);

    int GetCurrency(std::string_view a_id) const;
    int GetPreviousCurrency(std::string_view a_id) const;
    ItemList GetAllEnHancers() const; // none when there is none of the kind
    ItemList GetAllTrainingCards() const;
    ItemList GetAllUpgradeMetals() const;
    std::vector<GameItem> GetMultipleCurrencies(const std::vector<std::string>& a_ids) const;

    bool ValidateBadgeInfo(std::span<const eCurrencyTypes> a_types) const;
    bool ValidateBadgeInfo(std::string_view a_id) const;
    void RemoveBadge(std::span<const eCurrencyTypes> a_types);
    void RemoveBadge(std::string_view a_id);
    void SaveBadgeData() const;
    void LoadBadgeData();
    // When a profile is read again: takes over the old wallet's amounts, to notice gains, and badges.
    void ContinueFrom(const VirtualCurrencyData& a_earlier);

private:
    void Apply();
    void UpdateGainedCurrency();
    ItemList FindAll(std::string_view a_part) const;

    engine::Table<int> myCurrencies;
    engine::Table<int> myCurrencies_previous;
    std::optional<engine::Table<int>> myBadgeCollection; // none until it is loaded or needed
};
