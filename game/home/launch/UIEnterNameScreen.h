#pragma once
// Where a newcomer chooses a name before the first race, instead of the one that the server has made up. Opened above
// the login, it has no screen controller around it.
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
