#pragma once
// After a lost campaign race: suggests to upgrade the superstar.
#include "game/shell/screens/UIScreen.h"

class UiCampaignResultScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, OnClick_ContinueButton, OnClick_UpgradeButton)

    void OnClick_ContinueButton();
    void OnClick_UpgradeButton();

    void OnEnable() override;
    void OnDisable() override;
};
