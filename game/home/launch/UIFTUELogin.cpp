#include "UIFTUELogin.h"

#include "GameConfigHandler.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/text/Localisation.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;

REGISTER_COMPONENT(UIFTUELogin)

namespace {
constexpr const char* PreRegistered = "IsPreRegisteredUser";
} // namespace

void UIFTUELogin::OnEnable() {
    m_toggle->GetObject().SetActive(false);
    checkBoxOnTermsAndConditionsScreen->SetQuietly(false);
    continueButtonOnTermsConditionsScreen->SetInteractable(false);
    ShowPage(*privacyPolicyGO);
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false;
    Localisation::Get().m_onChanged.Hear(this, &UIFTUELogin::ShowTexts);
}

void UIFTUELogin::OnStart() {
    ShowTexts();
    m_nameText->SetText(BackendDataManager::instance->playerProfileData.data.username);
    m_toggle->SetQuietly(PlayerPrefsPlus::GetBool(PreRegistered));
    AnalyticsHandlerHelper::Campaign_FTUE("Login_Screen_Loaded");
}

void UIFTUELogin::OnDisable() { BackKeyHandler::IS_BACK_KEY_AVAILABLE = true; }

void UIFTUELogin::ShowTexts() {
    const auto& texts = GameStart::GameConfigHandler::Instance->m_termsConditionsDataObject.data.In(
        ToName(Localisation::Get().m_language));
    descriptionOnPrivacyPolicyScreen->SetText(texts.privacy_policy);
    descriptionOnTermsAndConditionsScreen->SetText(texts.text);
}

void UIFTUELogin::ShowPage(const Object& page) {
    for (const auto& each : {privacyPolicyGO, termAndConditionsGO, loginPageGO}) each->SetActive(each == &page);
}

void UIFTUELogin::ContinueButtonOnPrivacyPolicyScreenPressed() { ShowPage(*termAndConditionsGO); }

void UIFTUELogin::OnValueChange() {
    if (m_toggle->m_isOn) PlayerPrefsPlus::SetBool(PreRegistered, true); // the shop may have set it by now
    const bool isAgreed = checkBoxOnTermsAndConditionsScreen->m_isOn;
    continueButtonOnTermsConditionsScreen->SetInteractable(isAgreed);
}

void UIFTUELogin::ContinueButtonOnTermsAndConditionScreenPressed() {
    if (!checkBoxOnTermsAndConditionsScreen->m_isOn) return;
    ShowPage(*loginPageGO);
}

void UIFTUELogin::OnClickGuestButton() {
    FTUEManager::Instance->SetCurrentSavePoint(FTUEManager::eSavePoints::FTUE_LOGIN_COMPLETE);
    AnalyticsHandlerHelper::User_Login("New", BackendDataManager::instance->playerProfileData.data.username);
    AnalyticsHandlerHelper::Campaign_FTUE("Click_Guest");
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(LocalizeKey::KEY_GUESTBUTTON_TEXT));
}

void UIFTUELogin::OnClickFBButton() {
    FTUEManager::Instance->SetCurrentSavePoint(FTUEManager::eSavePoints::FTUE_INGAME_LAUNCH);
}

void UIFTUELogin::ChooseName() {
    if (!m_nameScreen)
        m_nameScreen = GetWorld().Instantiate(FindTemplate("Prefabs/UI Screens/EnterNameScreen"), &GetObject());
    m_nameScreen->SetActive(true);
}
