#pragma once
// Everything that is sold: what is on sale, buying it for the game's currencies, and for money. What was paid with
// money stays with the shop until the server has given it to the player, also over a restart of the game.
#include "Shop.h"
#include "engine/core/Component.h"
#include "game/backend/OpenCalls.h"
#include "game/records/MarketData.h"

#include <functional>
#include <memory>
#include <set>

namespace OzyX {
struct Response;
struct Status;
} // namespace OzyX

class AnalyticsCommonData;

struct PurchaseResult {
    bool IsSuccess = false; // it is paid
    ShopPurchase Product;   // on success
};

class IAPManager : public engine::Component, private Shop::Listener {
public:
    static inline engine::Ref<IAPManager> Instance;
    // The player has what was paid for: the product's id. All but the season pass has been shown in a popup already.
    static inline engine::Event<const std::string&> OnPurchaseGranted;

    std::optional<JsonMarketData::VaskMarketConfig> storeData; // none until it has come
    const JsonMarketData::MarketTab* FindTab(std::string_view name) const;

    struct MarketPurchase {
        std::string tabId, slotId;
        std::string itemInfo; // for analytics: id, name and kind, joined by "|"
        std::string costType;
        bool hasWatchedAd = false;
    };
    // The changed state is applied before SuccessAction. Without a FailAction the player is told of failures here.
    void BuyMarketItemApi(const MarketPurchase& purchase,
                          std::function<void(const JsonMarketData::VaskMarketItemBuy&)> SuccessAction,
                          std::function<void(const std::string& message)> FailAction = {});
    // Waits for its answer: until then a second press would be told as a second purchase, and bring nothing.
    bool IsBuying(const std::string& slotId) const { return m_buying.contains(slotId); }

    // With money. The callback tells whether it is paid; OnPurchaseGranted follows when the server has given it.
    // Packs of upgrades are for the superstar that is selected now.
    void Purchase(const std::string& productId, std::function<void(const PurchaseResult&)> onPurchaseResult = {});
    std::string GetPrice(const std::string& productID) const; // as the shop writes it; empty for what it does not sell
    bool IsFinishing() const { return !m_paid.empty(); }      // something paid is still on its way to the player

    // With texts in the player's language. Shows nothing during a race.
    static void ShowRewardPopup(const JsonMarketData::VaskMarketItemBuy& data, const std::string& title,
                                const std::string& body, const std::string& superstarUnlockSource = "Store");

    // For analytics: the currencies, or else the superstars and stamina packs.
    static std::string GetItemIdAndItemQuantity(const RewardItem& slot_output);
    // The same with what duplicates were turned into.
    static AnalyticsCommonData GetGain(const JsonMarketData::VaskMarketItemBuy& bought);

    // What the player has to wait for, as the server last told it. Says so when there is no connection.
    void GetUserMarketState(std::function<void()> onSuccess = {});
    const JsonMarketData::LockedSlot* GetLockedItem(const std::string& slotId) const;
    engine::TimeSpan GetWait(const std::string& slotId) const; // until it is sold again; zero or less once it is
    bool HasFreeSlot() const;                                  // in the daily store
    int GetUserDay() const; // the player's first one is 1; 0 until the server has told it

    void OnCreate() override;

private:
    struct Grant { // the server's event for a purchase
        std::string event;
        std::vector<std::string> attributes;
    };
    void LoadMarket();
    engine::Routine OpenShop();
    void ProcessPurchase(const ShopPurchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) override;
    void AnswerPurchase(const std::string& productId, const PurchaseResult& result);
    bool IsOnItsWay(const std::string& productId) const;
    bool IsPreRegistration(const std::string& productId) const;
    std::optional<Grant> FindGrant(const ShopPurchase& purchase) const;
    void FinishPurchases();
    void TakeGrant(const ShopPurchase& purchase, const Grant& grant, const OzyX::Response& reply);
    void PutOff(const Grant& grant, const OzyX::Status& status); // tries again later, or gives up for this run

    std::optional<JsonMarketData::DaStateDatata> m_storeStateData;
    OpenCalls m_openBuys;             // by slot
    std::set<std::string> m_buying;   // slots, until they are answered
    std::unique_ptr<Shop> m_shop;     // open once the market and the player are known
    std::vector<ShopPurchase> m_paid; // and not given yet
    bool m_isAsking = false;          // the server, for the first of them
    double m_pause = 0;               // seconds until the next try
    std::string m_productId;          // of the purchase under way, and who waits for it
    std::function<void(const PurchaseResult&)> mOnPurchaseResult;
};
