#pragma once
// A new superstar, once the show is over: name, class, stars and abilities. Openers leave the screen to go on to as the
// first custom data, and false as the second when no popup is to follow.
#include "game/shell/screens/UIScreen.h"

class SuperstarPlate;

class UiSuperstarUnLockScreen : public UIScreen {
public:
    engine::Ref<engine::Object> mainPanel, abilityInfo;
    engine::Ref<SuperstarPlate> m_plate;
    MORE_FIELDS(UIScreen, mainPanel, abilityInfo, m_plate)
    MORE_HANDLERS(UIScreen, onClickContinueButton, Skip)

    void EnablePanel();
    void onClickContinueButton();
    void Skip();
    void OnEnable() override;
    void OnDisable() override;
};
