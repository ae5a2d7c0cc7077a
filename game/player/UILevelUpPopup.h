#pragma once
// Shows a new player level and its reward, and then what it has unlocked.
#include "game/shell/popups/UiPopup.h"

class UILevelUpPopup : public UiPopup {
public:
    MORE_HANDLERS(UiPopup, OnContinueClicked)
    void OnContinueClicked();
    bool OnBackKey() override; // continues, too: the news that follow come only once
    void OnEnable() override;

    // Announces what the level that was shown last has unlocked, once. False if nothing is left to announce.
    static bool AnnounceNews();

private:
    bool continueClick = false; // since it was opened
};
