#pragma once
// The store's way to the server: what is on sale, and buying it.
#include "engine/core/Component.h"
#include "game/records/MarketData.h"

#include <functional>

class IAPManager : public engine::Component {
public:
    static inline engine::Ref<IAPManager> Instance;

    std::optional<JsonMarketData::VaskMarketConfig> storeData; // none until it has come

    struct Purchase {
        std::string tabId, slotId;
        std::string itemInfo; // for analytics: id, name and kind, joined by "|"
        std::string costType;
        bool hasWatchedAd = false;
    };
    // The changed state is applied before the callback.
    void BuyMarketItemApi(const Purchase& purchase,
                          std::function<void(const JsonMarketData::VaskMarketItemBuy&)> SuccessAction,
                          std::function<void(const std::string& message)> FailAction = {});

    // What the player has to wait for, as the server last told it.
    void GetUserMarketState(std::function<void()> onSuccess = {});
    const JsonMarketData::LockedSlot* GetLockedItem(const std::string& slotId) const;

    void OnCreate() override;

private:
    void LoadMarket();

    std::optional<JsonMarketData::DaStateDatata> m_storeStateData;
};
