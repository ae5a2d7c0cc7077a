#pragma once
// After a race, on the way to its results: the season pass has opened.
#include "game/shell/screens/UIScreen.h"

class UISeasonPassAvailableScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, OnContinueClicked)
    void OnContinueClicked();
};
