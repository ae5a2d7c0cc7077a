/*
 * Runs the deal screen from the offered video to the menus. A reward waits in the account as
 * "advertisement_reward"; once the video has been watched, a roulette shows it and the wallet
 * changes only when the player continues. Without a reward, or with a key press instead of the
 * video, the screen leads straight to the menus. A video closed early leaves the deal open.
 */
#include "engine/core/Json.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/deals/BonusRewardsHandler.h"
#include "game/economy/deals/OneTimeDealAdHandler.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

class OneTimeDeal : public GameTest {
protected:
    // Seven seconds are enough for the video to offer its reward; the test that leaves early runs
    // for only one.
    void WatchVideo() {
        ASSERT_TRUE(Visit(eScreens::OneTimeDealScreen));
        Press("Ways/Watch");
        Run(7);
        Press("RewardedVideo/Take");
    }
};

TEST_F(OneTimeDeal, RestsOnWhatTheServerGives) {
    GoHome();
    ChangeAccount([](service::Account& account) { account.Save("advertisement_reward", std::string("a race")); });
    const auto& wallet = BackendDataManager::instance->playerProfileData.data.wallet;
    // Kept as text, because "wallet" is a reference and will show the later state.
    const auto before = ToJson(wallet.currencies);
    WatchVideo();
    const auto& screen =
        dynamic_cast<OneTimeDealAdHandler&>(*ScreenController::Instance->GetScreen(eScreens::OneTimeDealScreen));
    ASSERT_TRUE(RunUntil([&] { return screen.BonusRewardsScreen->IsActive(); }));
    Run(1.3);
    // Return is tapped while the roulette turns. It must still stop at entry 0 and pay nothing
    // yet.
    Tap("Return");
    ASSERT_TRUE(RunUntil([&] { return screen.rewardVfx->IsActive(); }));
    Run(0.8);
    EXPECT_EQ(screen.m_roulette->m_list->GetCentre(), 0);
    EXPECT_EQ(ToJson(wallet.currencies), before) << "only when the player goes on";
    ASSERT_TRUE(RunUntil([&] { return screen.rewardScreen->IsActive(); }));
    Press("Rewards/Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
    EXPECT_NE(ToJson(wallet.currencies), before);
}

TEST_F(OneTimeDeal, LeadsToTheMenusWhenThereIsNothing) {
    GoHome();
    WatchVideo();
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
}

TEST_F(OneTimeDeal, StaysOpenHoweverOftenTheVideoIsClosedEarly) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::OneTimeDealScreen));
    // Several rounds, so that a limit or a state left over from an earlier video would show.
    for (int i = 0; i < 4; ++i) {
        Press("Ways/Watch");
        Run(1);
        EXPECT_TRUE(Input::Get().Press("RewardedVideo/Leave")) << "time " << i + 1;
        Run(1);
    }
}

TEST_F(OneTimeDeal, KeysLeadPastIt) {
    GoHome();
    for (const char* key : {"Return", "Escape"}) {
        ASSERT_TRUE(Visit(eScreens::OneTimeDealScreen));
        Tap(key);
        EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); })) << key;
    }
}

} // namespace
