#pragma once
// A new player level, what it brings, and then what it opens.
#include "game/shell/popups/UiPopup.h"

class UILevelUpPopup : public UiPopup {
public:
    MORE_HANDLERS(UiPopup, OnContinueClicked)
    void OnContinueClicked();
    void OnEnable() override { continueClick = false; }

private:
    bool continueClick = false; // in this showing
};
