#pragma once
// The player has reached the next tier of the season: see TierIncrement.
#include "game/shell/popups/UiPopup.h"

class TierIncrementPopup : public UiPopup {
public:
    MORE_HANDLERS(UiPopup, ContinueButtonPressed)

    void ContinueButtonPressed() { ButtonPressInvoke(0); }
    static bool ShowIfReached(); // once for each tier, wherever its points came from
};
