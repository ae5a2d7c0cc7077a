#pragma once
// Shows the player's race cases after a race.
#include "game/shell/screens/UIScreen.h"

class UiYourChestsScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)
    void ContinueButtonPressed();
};
