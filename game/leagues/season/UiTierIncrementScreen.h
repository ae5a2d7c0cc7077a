#pragma once
// The last tier-up once more, for whoever comes here by a letter: see TierIncrement.
#include "game/shell/screens/UIScreen.h"

class UiTierIncrementScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)
    void ContinueButtonPressed();
};
