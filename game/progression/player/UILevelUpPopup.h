#pragma once
// A new player level, and what it brings. Showing it claims the reward, and those of all levels before that are still
// open.
#include "game/shell/UiPopup.h"

class RewardRow;

class UILevelUpPopup : public UiPopup {
public:
    engine::Ref<engine::Label> m_levelText;
    engine::Ref<RewardRow> m_rewards;
    MORE_FIELDS(UiPopup, m_levelText, m_rewards)
    MORE_HANDLERS(UiPopup, OnContinueClicked)

    void OnContinueClicked();

    void OnEnable() override;

private:
    void ClaimLevelUpReward(const std::string& a_level);
    bool continueClick = false; // in this showing
};
