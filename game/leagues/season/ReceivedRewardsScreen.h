#pragma once
// What a season pass opens at once: the rewards of all tiers that are reached already, one tier a second.
#include "game/shell/screens/UIScreen.h"

class ScrollSnapRect;

class ReceivedRewardsScreen : public UIScreen {
public:
    engine::Ref<engine::Object> rewardsParent; // its first row is copied
    engine::Ref<ScrollSnapRect> mScrollSnapRect;
    MORE_FIELDS(UIScreen, rewardsParent, mScrollSnapRect)
    MORE_HANDLERS(UIScreen, OnContinueClick)

    void OnContinueClick();
    void OnEnable() override;
    void OnDisable() override { StopAllRoutines(); }

private:
    engine::Routine ListTiers();
    void ListTier(const struct RewardItem& reward);

    std::size_t m_shown = 0; // rows
};
