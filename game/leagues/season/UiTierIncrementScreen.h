#pragma once
// Shows the last tier-up again, opened by a letter of the inbox: see TierIncrement.
#include "game/shell/screens/UIScreen.h"

class UiTierIncrementScreen : public UIScreen {
public:
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)
    void ContinueButtonPressed();
};
