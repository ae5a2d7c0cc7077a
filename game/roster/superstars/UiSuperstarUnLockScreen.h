#pragma once
// A new superstar, once the show is over: name, class, stars and abilities. The screen to go on to is the first custom
// data; false as the second means that no popup follows.
#include "game/shell/screens/UIScreen.h"

class SuperstarPlate;

class UiSuperstarUnLockScreen : public UIScreen {
public:
    engine::Ref<engine::Object> mainPanel, abilityInfo;
    engine::Ref<SuperstarPlate> m_plate;
    MORE_FIELDS(UIScreen, mainPanel, abilityInfo, m_plate)
    MORE_HANDLERS(UIScreen, onClickContinueButton, Skip)

    // Opens it. Whom it shows stays the same whatever the next reply brings.
    static void Introduce(const std::string& superstar, eScreens next, bool isFollowed = true);
    static std::string GetSuperstar(); // id of whom it has shown last

    void EnablePanel();
    void onClickContinueButton();
    void Skip();
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string m_superstar;
};
