#pragma once
// Announces that the player's level has opened the challenges.
#include "game/shell/screens/UIScreen.h"

class UIDailyChallengesUnlock : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, Continue)
    void Continue();
};
