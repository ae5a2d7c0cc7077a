#pragma once
// Celebrates a race mode that has opened.
#include "game/shell/screens/UIScreen.h"

class UiRaceModeUnlockedScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, Continue)
    void Continue();
};
