/*
 * Declares the popup around a NameInput and the event that reports a changed name.
 */
#pragma once
#include "engine/core/Event.h"
#include "game/shell/popups/UiPopup.h"

class NameInput;

class EnterNamePopup : public UiPopup {
public:
    // Static, so NameInput can raise it and others can listen without a popup.
    static inline engine::Event<const std::string&> userNameUpdated; // also when the name was changed elsewhere

    engine::Ref<NameInput> nameInputField;
    MORE_FIELDS(UiPopup, nameInputField)
    MORE_HANDLERS(UiPopup, ContinueButtonClicked, ClosePopup)

    void ContinueButtonClicked();
    void ClosePopup();

    void OnEnable() override;

private:
    void OnAnswer(bool isTaken);
};
