#pragma once
// A season is over: what the league in which the player ended it gives. A letter leads here.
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
