#pragma once
// The league season: all tiers, the rewards along the trophy road, and the leaderboard.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Rect;
class ScrollView;
class Shape;
} // namespace engine

class LeagueEmblem;
class LeagueRankUpRewardPanel;
class LeagueRewardStrip;

class UiLeagueScreen : public UIScreen {
public:
    engine::Ref<engine::ScrollView> m_scrollSnapRect;
    engine::Ref<LeagueRewardStrip> m_rewards;
    engine::Ref<engine::Object> m_badge; // a reward waits on the road
    engine::Ref<engine::Object> m_next;  // how far the next one is; hidden at the end of the road
    engine::Ref<engine::Rect> leagueItemParent;
    engine::Ref<LeagueEmblem> prevLeagueIcon, nextLeagueIcon;
    engine::Ref<engine::Label> m_trophyTxt; // of the next milestone
    engine::Ref<engine::Shape> m_milestoneBar;
    engine::Ref<engine::Object> m_Leaderboard;
    engine::Ref<LeagueRankUpRewardPanel> m_leagueRewards;
    MORE_FIELDS(UIScreen, m_scrollSnapRect, m_rewards, m_badge, leagueItemParent, prevLeagueIcon, nextLeagueIcon,
                m_trophyTxt, m_milestoneBar, m_next, m_Leaderboard, m_leagueRewards)
    MORE_HANDLERS(UIScreen, OnLeaderboardClicked, OnLeaderboardCloseClicked, OnViewAllRewardClick)

    void OnLeaderboardClicked();
    void OnLeaderboardCloseClicked();
    void OnViewAllRewardClick();

    void OnEnable() override;
    bool OnBackKey() override; // closes what lies above it first

private:
    void Show();
    void ShowLeagueTeirs();
    void showLeagueReward();
    void ShowNextMilestone();
    void ScrollToPlayer();
    bool Uncover(); // false if nothing lay above it

    std::size_t m_currentTierIndex = 0;
};
