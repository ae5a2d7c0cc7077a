// Buttons that take or give something, pressed twice in quick succession: both halves of a double press count as one.
#include "game/progression/MySuperStar.h"
#include "game/shell/GameManager.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

struct Case {
    const char* name;
    std::vector<std::string> way; // screens, popups and buttons that lead to the button
    std::string button;
    bool isForMore = false; // a later press takes or gives again
};
void PrintTo(const Case& each, std::ostream* out) { *out << each.name; }

class DoublePressTest : public GameTest, public testing::WithParamInterface<Case> {
protected:
    // With a server whose answers come between the two presses.
    void RunQuickly(double seconds) {
        for (const double end = m_world.m_time + seconds; m_world.m_time < end;) {
            Http::Get().WaitForAll(60);
            m_world.Frame(0.02);
            m_world.EndFrame();
        }
    }
    void GoTo(const std::string& place) {
        if (const auto screen = FromName<eScreens>(place)) ASSERT_TRUE(Visit(*screen));
        else if (const auto popup = FromName<ePopupName>(place)) PopupManager::Instance->ShowToClose(*popup);
        else ASSERT_TRUE(RunUntil([&] { return Input::Get().Press(place); })) << place;
        RunQuickly(1);
    }
    static void Click(Vec2 point) {
        LayOutInterface();
        Input::Get().TouchBegan(-1, point);
        Input::Get().TouchEnded(-1, point);
        Input::Get().EndFrame();
    }
    // What the player has and sees.
    std::string Look() {
        std::string text = ScreenController::Instance->GetCurrentScreenName();
        if (m_world.FindTagged("ShopSheet")) text += " ShopSheet";
        for (const auto& popup : PopupManager::Instance->m_popupStack) text += " " + ToName(popup->m_popupName);
        ChangeAccount([&](const service::Account& account) {
            text += ToJson(account.profile);
            for (const auto& [id, superstar] : account.GetSuperstars()) text += ToJson(superstar);
        });
        return text;
    }
};

} // namespace

TEST_P(DoublePressTest, CountsOnce) {
    service::ReadMachineClock = [] { return DateTime(2026, 2, 6, 8); }; // the ninth day of a season
    ASSERT_EQ(Login().code, 200);
    ChangeAccount([](service::Account& account) {
        RewardItem money;
        money.currency = {{"COIN", 10000}, {"GEMS", 1000}};
        account.Give(money);
        account.ChangeScores().TROPHY = 85; // three rewards wait on the league's road, four in the season
        account.profile.scores.FLAGS = 400;
        account.profile.energy.energy = 5;
        for (const char* id : {"KORINNA_STAR_1", "MORTVALE_STAR_1"}) account.ChangeSuperstar(id).stamina = 0;
    });
    GoHome();
    ASSERT_TRUE(RunUntil([] { return GameManager::instance->m_isShopOpen; }));
    RunQuickly(1);
    PopupManager::Instance->HideAll();
    for (const std::string& place : GetParam().way) GoTo(place);

    const std::string before = Look();
    const auto button = Input::Get().FindPlace(GetParam().button);
    ASSERT_TRUE(button);
    Click(*button);
    RunQuickly(0.1);
    const std::string once = Look();
    EXPECT_NE(once, before);
    Click(*button);
    RunQuickly(1);
    EXPECT_EQ(Look(), once);
    if (!GetParam().isForMore) return;
    Click(*button);
    RunQuickly(1);
    EXPECT_NE(Look(), once);
}

INSTANTIATE_TEST_SUITE_P(All, DoublePressTest,
                         testing::Values(Case{"Gems", {"StoreScreen", "Tabs/Gems"}, "STASH_MEDIUM/Buy"},
                                         Case{"Offer", {"StoreScreen", "Tabs/Offers"}, "COMBO_TRAINER/Buy"},
                                         Case{"SeasonPass", {"SeasonPassPuchaseScreen"}, "Offer/Buttons/Buy"},
                                         Case{"Coins", {"StoreScreen", "Tabs/Coins"}, "COINS_POUCH/Buy"},
                                         Case{"Energy", {"StoreScreen", "Tabs/Energy"}, "ENERGY_TEN/Offer/Buy", true},
                                         Case{"StarPower", {"StarPowerPopup"}, "Use", true},
                                         Case{"Daily", {"DailyLoginRewardScreen", "Day1"}, "Buttons/Take"},
                                         Case{"SeasonTier", {"SeasonChallengesScreen", "Tabs/Rewards"}, "Free/Claim"},
                                         Case{"LeagueRoad", {"LeagueRewardsScreen"}, "Milestone1/Tap"},
                                         Case{"Info", {"StoreScreen", "Tabs/Coins"}, "COINS_POUCH/Info"}),
                         [](const auto& each) { return std::string(each.param.name); });
