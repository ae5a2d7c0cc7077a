// The player's items, and how long they are marked as new.
#include "game/backend/BackendDataManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/player/UiInventoryScreen.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

class InventoryTest : public GameTest {
protected:
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static UiInventoryScreen& Screen() {
        // The cast to a reference throws if another screen is current, so a test can't go on with
        // the wrong one.
        return dynamic_cast<UiInventoryScreen&>(*ScreenController::Instance->GetCurrentScreen());
    }
    static std::vector<std::string> Tiles() {
        // One entry per tile in the grid's order, name and quantity together, as in
        // "COMMON_1_TRAINING x13".
        std::vector<std::string> tiles;
        for (std::size_t i = 0; i < Screen().m_grid->GetChildCount(); ++i) {
            const auto& tile = *Screen().m_grid->GetChild(i).Get<InventryItem>();
            tiles.push_back(tile.GetObject().m_name + " " + tile.quantityText->m_text);
        }
        return tiles;
    }
    // One character per badge: "..!!." means that the third and fourth are lit.
    static std::string Badges() {
        std::string marks;
        for (const auto& badge : Screen().m_badges) marks += badge->IsActiveSelf() ? '!' : '.';
        return marks;
    }
    // Changes a copy and hands the whole list to the wallet, so that the gain passes through its
    // own update. An id that is not in the list changes nothing.
    static void Gain(const std::string& id, int units) {
        auto currencies = Profile().wallet.currencies;
        for (GameItem& item : currencies)
            if (item.id == id) item.units += units;
        Profile().wallet.UpdateAllCurrencies(&currencies);
    }
};

TEST_F(InventoryTest, WhatIsNewIsMarkedUntilThePlayerHasSeenIt) {
    GoHome();
    Gain("COMMON_1_TRAINING", 3);
    Gain("COMMON_ENHANCER", 1);
    ASSERT_TRUE(Visit(eScreens::InventoryScreen));
    EXPECT_EQ(Badges(), "..!!.");
    Press("Tabs/Training");
    EXPECT_EQ(Tiles(), std::vector<std::string>{"COMMON_1_TRAINING x13"});
    EXPECT_EQ(Badges(), "..!!.") << "still there while it is looked at";
    Press("Tabs/Metals");
    // Leaving the Training tab clears its mark, the third; the fourth stays until its own tab has
    // been seen and left.
    EXPECT_EQ(Badges(), "...!.");
    EXPECT_EQ(Tiles(), std::vector<std::string>{"COMMON_UPGRADE_METAL x8"});

    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    ScreenController::Instance->ShowScreen(eScreens::InventoryScreen);
    // The tab is chosen between the request for the screen and its appearance. Screen() already
    // has to find the inventory here, or its cast would throw.
    Screen().SetCustonData_1(eInventoryTab::Tab_StaminaPack);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::InventoryScreen); }));
    EXPECT_EQ(Tiles().at(1), "STAMINA_PACK_BOTTLE x2");
}

TEST_F(InventoryTest, GrantedRaceCasesWaitToBeOpened) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return !RaceChestManager::Instance->GetAllChests().empty(); }));
    // A copy, since the list of chests is fetched again below.
    const std::string kind = RaceChestManager::Instance->GetAllChests().back().chest_id;
    ASSERT_TRUE(Visit(eScreens::InventoryScreen));
    EXPECT_TRUE(Screen().m_notAvailable->GetObject().IsActive());

    RewardItem cases;
    cases.lootbox = {{kind, 2}};
    // The cases are given on the service's side only. The game learns of them through
    // GetUserChestList, so the test waits for both to arrive before it opens the inventory.
    ChangeAccount([&](service::Account& account) { account.Give(cases); });
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    RaceChestManager::Instance->GetUserChestList();
    ASSERT_TRUE(RunUntil([&] { return RaceChestManager::Instance->GetChestByID(kind)->rewardChests.size() == 2; }));
    ASSERT_TRUE(Visit(eScreens::InventoryScreen));
    // Two cases of one kind share a tile.
    EXPECT_EQ(Tiles(), std::vector<std::string>{kind + " x2"});
    EXPECT_EQ(Badges(), "!....");
    Press(kind);
    ASSERT_TRUE(PopupManager::Instance->IsPopup());
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::RaceCasePopup);
    // Pressing the tile must also select the chest, not just open the popup.
    EXPECT_TRUE(RaceChestManager::Instance->IsRewardChestSelected);
}

} // namespace
