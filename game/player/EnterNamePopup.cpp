/*
 * Lets the player enter a name in a popup. The button hands the work to NameInput, whose answer
 * comes back through m_onAnswer.
 */
#include "EnterNamePopup.h"

#include "NameInput.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/popups/PopupManager.h"

REGISTER_COMPONENT(EnterNamePopup)

void EnterNamePopup::OnEnable() {
    nameInputField->m_onAnswer.Hear(this, &EnterNamePopup::OnAnswer);
    nameInputField->GetObject().Get<engine::TextInput>()->Focus(true);
}

void EnterNamePopup::ContinueButtonClicked() { nameInputField->Send(); }

// Not called if the popup was closed meanwhile.
void EnterNamePopup::OnAnswer(bool isTaken) {
    // A refused name leaves the popup open for another try.
    if (isTaken) PopupManager::Instance->Hide();
}

void EnterNamePopup::ClosePopup() {
    PlayButtonGenericSound();
    PopupManager::Instance->Hide();
}
