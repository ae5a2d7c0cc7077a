#pragma once
// Presents a new superstar: after the show, its name, class, stars and abilities. The first custom data is the next
// screen; false as the second means that no popup follows.
#include "game/shell/screens/UIScreen.h"

class SuperstarPlate;

class UiSuperstarUnLockScreen : public UIScreen {
public:
    engine::Ref<engine::Object> mainPanel, abilityInfo;
    engine::Ref<SuperstarPlate> m_plate;
    MORE_FIELDS(UIScreen, mainPanel, abilityInfo, m_plate)
    MORE_HANDLERS(UIScreen, onClickContinueButton, Skip)

    // Opens the screen for this superstar; later replies do not change whom it shows.
    static void Introduce(const std::string& superstar, eScreens next, bool isFollowed = true);
    static std::string GetSuperstar(); // id of the superstar shown last

    void EnablePanel();
    void onClickContinueButton();
    void Skip();
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string m_superstar;
};
