#pragma once
// Shows the last race's rewards again after the end of a season.
#include "game/shell/screens/UIScreen.h"

class RewardRow;

class RaceRewardScreen : public UIScreen {
public:
    engine::Ref<RewardRow> m_rewards;
    MORE_FIELDS(UIScreen, m_rewards)
    MORE_HANDLERS(UIScreen, OnClickContinueBtn)

    void OnClickContinueBtn();
    void OnEnable() override;
};
