#pragma once
// A season is over: the reward of the league in which the player ended it. Opened by a letter of the inbox.
#include "game/shell/screens/UIScreen.h"

class RewardRow;

class UiSeasonEndedScreen : public UIScreen {
public:
    engine::Ref<RewardRow> rewardsHolder;
    MORE_FIELDS(UIScreen, rewardsHolder)
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)

    void ContinueButtonPressed();
    void OnEnable() override;
};
