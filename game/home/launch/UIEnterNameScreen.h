#pragma once
// Lets a new player replace the name that the server made up, before the first race. Opened from the login page, it has
// no screen controller.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Button;
}

class NameInput;

class UIEnterNameScreen : public UIScreen {
public:
    engine::Ref<NameInput> nameInputField;
    engine::Ref<engine::Button> m_continue;
    MORE_FIELDS(UIScreen, nameInputField, m_continue)
    MORE_HANDLERS(UIScreen, ContinueButtonClicked, Leave)

    void ContinueButtonClicked();
    void Leave();

    void OnEnable() override;
    void OnFrame() override;

private:
    void OnAnswer(bool isTaken);
};
