#pragma once
// The player has reached the next tier of the season: what that brings, and what the pass adds.
#include "game/shell/UiPopup.h"

class RewardRow;

class TierIncrementPopup : public UiPopup {
public:
    engine::Ref<engine::Label> tierFromText, tierToText, getTheseAdditionalRewardsText;
    engine::Ref<RewardRow> m_normalReward, m_seasonPassReward;
    MORE_FIELDS(UiPopup, tierFromText, tierToText, getTheseAdditionalRewardsText, m_normalReward, m_seasonPassReward)
    MORE_HANDLERS(UiPopup, ContinueButtonPressed)

    void ContinueButtonPressed() { ButtonPressInvoke(0); }
    void OnEnable() override;
};
