#pragma once
// All open challenges and how far the player's tier of the season is.
#include "game/shell/screens/UIScreen.h"

class UiChallengesProgressScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, Continue)
    void Continue();
};
