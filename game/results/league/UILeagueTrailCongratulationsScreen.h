#pragma once
// After the league trials: the player's first league, and the first rewards of its trophy road.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
}

class LeagueEmblem;
class RewardRow;

class UILeagueTrailCongratulationsScreen : public UIScreen {
public:
    engine::Ref<LeagueEmblem> m_leagueImg;
    engine::Ref<engine::Label> m_leagueNameText;
    engine::Ref<RewardRow> m_rewardHolder;
    MORE_FIELDS(UIScreen, m_leagueImg, m_leagueNameText, m_rewardHolder)
    MORE_HANDLERS(UIScreen, OnContinueClicked)

    void OnContinueClicked();
    void OnEnable() override;
};
