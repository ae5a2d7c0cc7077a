#include "UIEnterNameScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/player/NameInput.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tutorial/FTUEManager.h"

REGISTER_COMPONENT(UIEnterNameScreen)

void UIEnterNameScreen::OnEnable() {
    nameInputField->m_onAnswer.Hear(this, &UIEnterNameScreen::OnAnswer);
    nameInputField->GetObject().Get<engine::TextInput>()->Focus(true);
}

void UIEnterNameScreen::OnFrame() {
    m_continue->SetInteractable(!nameInputField->GetObject().Get<engine::TextInput>()->m_text.empty());
}

void UIEnterNameScreen::ContinueButtonClicked() {
    if (nameInputField->Send()) AnalyticsHandlerHelper::Campaign_FTUE("Enter_Name(Click_Continue)");
}

void UIEnterNameScreen::OnAnswer(bool isTaken) {
    if (isTaken) FTUEManager::Instance->SetCurrentSavePoint(FTUEManager::eSavePoints::FTUE_LOGIN_COMPLETE);
}

void UIEnterNameScreen::Leave() {
    if (ScreenController::Instance) BackKeyHandler::Instance->HandleBackKey();
    else GetObject().SetActive(false);
}
