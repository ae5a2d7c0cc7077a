#pragma once
// The tutorial's league trials are over.
#include "game/shell/screens/UIScreen.h"

class UILeagueTrailComplete : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, OnContinueClicked)
    void OnContinueClicked();
    void OnEnable() override;
};
