#pragma once
// Where a newcomer chooses a name before the first race, instead of the one that the server has made up. Opened above
// the login, it has no screen controller around it.
#include "game/shell/screens/UIScreen.h"

class NameInput;

class UIEnterNameScreen : public UIScreen {
public:
    engine::Ref<NameInput> nameInputField;
    MORE_FIELDS(UIScreen, nameInputField)
    MORE_HANDLERS(UIScreen, ContinueButtonClicked, Leave)

    void ContinueButtonClicked();
    void Leave();

    void OnEnable() override;

private:
    void OnAnswer(bool isTaken);
};
