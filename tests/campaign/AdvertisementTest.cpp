#include "game/partners/ads/AdsManager.h"
#include "tests/shell/GameTest.h"

using namespace engine;

class Advertisement : public GameTest {
protected:
    Advertisement() {
        GoHome();
        AdsManager::OnAdDone.Add(&m_listener, [this] { ++m_done; });
        AdsManager::ShowRewardedAd(AdPlacements::Free_Energy, [this] { ++m_paid; });
        Run(1);
    }
    int m_paid = 0, m_done = 0;
    struct : Living {
    } m_listener;
};

TEST_F(Advertisement, PaysOnceWhenWatchedToItsEnd) {
    Press("RewardedVideo/Take");
    EXPECT_EQ(m_paid, 0) << "it still runs";
    Run(6);
    Press("RewardedVideo/Take");
    EXPECT_FALSE(Input::Get().Press("HomeScreen/Play")) << "a second quick press stays on the board";
    Press("RewardedVideo/Take");
    Run(0.5);
    EXPECT_EQ(m_paid, 1);
    EXPECT_EQ(m_done, 2);
    EXPECT_TRUE(Input::Get().Press("HomeScreen/Play"));
}

TEST_F(Advertisement, PaysNothingToWhoLeavesEarly) {
    Press("RewardedVideo/Leave");
    Run(7);
    EXPECT_EQ(m_paid, 0);
    EXPECT_EQ(m_done, 1);
}

TEST_F(Advertisement, StandsStillWhileTheWindowIsMinimised) {
    m_world.Pause(true);
    Run(7);
    m_world.Pause(false);
    Press("RewardedVideo/Take");
    Run(0.5);
    EXPECT_EQ(m_paid, 0);
}
