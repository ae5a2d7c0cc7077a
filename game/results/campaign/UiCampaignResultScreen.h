#pragma once
// A campaign race was lost: what it cost, and how to do better.
#include "game/shell/screens/UIScreen.h"

class UiCampaignResultScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, OnClick_ContinueButton, OnClick_UpgradeButton)

    void OnClick_ContinueButton();
    void OnClick_UpgradeButton();

    void OnEnable() override;
    void OnDisable() override;
};
