// The store as a player uses it, with the real service and the stand-in of a shop behind it.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/ReceiptBody.h"
#include "game/economy/store/IAPManager.h"
#include "game/shell/PopupManager.h"
#include "service/Content.h"
#include "tests/shell/GameTest.h"

#include "engine/text/Text.h"

using namespace engine;

namespace {

class StoreTest : public GameTest {
protected:
    static int Units(const char* currency) { return BackendDataManager::GetCurrency(currency); }
    void Open(const std::string& tab) {
        ASSERT_TRUE(Visit(eScreens::StoreScreen));
        Press("Tabs/" + tab);
    }
    bool Shows(ePopupName name) {
        return RunUntil([name] {
            const PopupManager& popups = *PopupManager::Instance;
            return popups.IsPopup() && popups.GetCurrentPopup()->m_popupName == name;
        });
    }
    void Continue() {
        ASSERT_TRUE(Shows(ePopupName::GenericRewardPopup));
        Press("Continue");
    }
};

TEST_F(StoreTest, SellsForCoinsGemsAndNothing) {
    GoHome();
    const int coins = Units("COIN"), gems = Units("GEMS");
    Open("Daily");
    Press("DAILY_FREE_COINS/Buy");
    Continue();
    EXPECT_EQ(Units("COIN"), coins + 100);
    Run(0.5);
    Press("DAILY_FREE_COINS/Buy"); // claimed: nothing happens
    Run(0.5);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_EQ(Units("COIN"), coins + 100);

    Press("DAILY_TRAINING/Buy"); // costs 700
    ASSERT_TRUE(Shows(ePopupName::InsufficientPopup));
    Press("Buttons/Store"); // leads to the coins
    Run(1);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::StoreScreen); }));
    Press("COINS_POUCH/Buy");
    Press("Tabs/Gems"); // the answer finds its card gone
    Continue();
    EXPECT_EQ(Units("COIN"), coins + 700);
    EXPECT_EQ(Units("GEMS"), gems - 10);
}

TEST_F(StoreTest, MoneyIsPaidOnceAndOnlyWhenThePlayerSays) {
    GoHome();
    const int gems = Units("GEMS");
    Open("Gems");
    Press("STASH_SMALL/Buy");
    Press("Question/Leave");
    Press("STASH_SMALL/Buy");
    Press("Question/Card");
    Press("Question/Card"); // the empty one
    Press("Question/Pay");
    Run(2);
    EXPECT_EQ(Units("GEMS"), gems);

    Press("STASH_SMALL/Buy");
    Press("Question/Pay");
    Continue();
    EXPECT_EQ(Units("GEMS"), gems + 80);
    EXPECT_FALSE(IAPManager::Instance->IsFinishing());
    EXPECT_EQ(ReadFile(DataFolder() + "shop.json"), "[]") << "confirmed";
}

TEST_F(StoreTest, TheShopAsksWhatTheOffersSay) {
    GoHome();
    const IAPManager& store = *IAPManager::Instance;
    ASSERT_TRUE(RunUntil([&] { return store.storeData.has_value(); }));
    const auto& content = service::Content::Get();
    const auto check = [&](const PackageIds& ids, double price) {
        if (ids.android.empty() || price <= 0) return;
        EXPECT_EQ(store.GetPrice(ids.android), "$" + Number(price, "0.00")) << ids.android;
    };
    for (const auto& tab : content.market.market_tabs)
        for (const auto& slot : tab.tab_items) check(slot.package_ids, slot.cost_value);
    for (const auto* list : {&content.packs.m_enhancer, &content.packs.m_upgradeMetal, &content.packs.m_trainingCard})
        for (const auto& pack : *list) check(pack.package_ids, ParseInt(pack.item_cost));
    EXPECT_FALSE(store.GetPrice(content.season.package_ids.android).empty());
}

TEST(ReceiptBody, HoldsThePurchaseAndItsSignature) {
    EXPECT_EQ(OzyX::WriteReceiptBody(R"({"Payload":"{\"json\":\"{\\\"a\\\":1}\",\"signature\":\"s\"}"})"),
              R"({"signature":"s","receipt":{"a":1}})");
    EXPECT_EQ(OzyX::WriteReceiptBody(R"({"Payload":"{\"other\":2}"})"), R"({"other":2})");
    for (const char* broken : {"", "{}", "[]", R"({"Payload":"x"})", R"({"Payload":"{\"json\":\"{\"}"})"})
        EXPECT_FALSE(OzyX::WriteReceiptBody(broken)) << broken;
}

} // namespace
