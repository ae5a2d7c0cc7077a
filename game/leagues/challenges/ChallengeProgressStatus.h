#pragma once
// The popup of the challenges, after a race and when a ChallengesFlag is pressed.
#include "game/shell/popups/UiPopup.h"

class ChallengeProgressStatus : public UiPopup {
public:
    MORE_FIELDS(UiPopup)
    MORE_HANDLERS(UiPopup, ViewAll)
    void ViewAll();

    void OnEnable() override;

private:
    void ShowTier(const std::string&); // that a collected reward has brought
};
