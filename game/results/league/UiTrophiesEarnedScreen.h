#pragma once
// The player's league and its part of the trophy road. Rewards that wait there are claimed automatically.
#include "game/shell/screens/UIScreen.h"

class LeagueEmblem;
class LeagueItem;
class LeagueRewardStrip;

class UiTrophiesEarnedScreen : public UIScreen {
public:
    engine::Ref<LeagueItem> leagueItem;
    engine::Ref<LeagueEmblem> prevIcon, nextIcon;
    engine::Ref<LeagueRewardStrip> m_rewards;
    MORE_FIELDS(UIScreen, leagueItem, prevIcon, nextIcon, m_rewards)
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)

    void ContinueButtonPressed(); // does nothing while rewards are being claimed

    void OnEnable() override;

private:
    void ShowTier(int tierNo);
    void CliamReward();
    int m_shownTier = 0;
    bool m_isClaiming = false;
};
