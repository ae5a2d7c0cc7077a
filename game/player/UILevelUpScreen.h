#pragma once
// A new player level as a screen of its own, for inbox messages that lead to it.
#include "game/shell/screens/UIScreen.h"

class UILevelUpScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, OnContinueClicked)
    void OnContinueClicked();
    void OnEnable() override { continueClick = false; }

private:
    bool continueClick = false; // since it was opened
};
