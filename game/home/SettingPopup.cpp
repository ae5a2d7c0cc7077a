#include "SettingPopup.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/platform/Device.h"
#include "engine/platform/GameServices.h"
#include "engine/platform/Reminders.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Localisation.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/partners/games/GPGSAchievementsManager.h"
#include "game/partners/games/GPGSAdapter.h"
#include "game/partners/social/SocialAccount.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/screens/UIHUD.h"
#include "game/shell/settings/QualitySetting.h"
#include "game/shell/settings/SupportLinks.h"
#include "game/shell/settings/UserReset.h"

using namespace engine;
using QualityControl::QualitySetting;

REGISTER_COMPONENT(SettingPopup)

namespace {

constexpr const char* ShowsStartMessage = "true"; // the race's screen reads both
constexpr const char* ControlOption = "PrefSelectedControlOption";
constexpr int Pad = 3, Buttons = 1;

void AskToSignIn() { ToastMessage::ShowHint("GPGS_ACHIEVEMENT_SIGNEDOUT_MSG"); }

void SetQuality(QualityChoice choice) {
    if (QualitySetting::Instance) QualitySetting::Instance->Choose(choice);
}

} // namespace

void SettingPopup::OnEnable() {
    const Preferences& kept = Preferences::Get();
    ShowHints(kept.GetInt(ShowsStartMessage, 1) != 0);
    ShowReminders(Reminders::Get().AreAllowed());
    musicSlider->SetQuietly(SoundController::pInstance()->pMusicVolume());
    sfxSlider->SetQuietly(SoundController::pInstance()->pSFXVolume());
    m_languages.at(static_cast<std::size_t>(Localisation::Get().m_language))->SetQuietly(true);
    m_qualities.at(static_cast<std::size_t>(QualitySetting::GetChoice()))->SetQuietly(true);
    (kept.GetInt(ControlOption, Buttons) == Pad ? m_controlSet1 : m_controlSet2)->SetQuietly(true);
    ShowSignIn(GPGSAdapter::Authenicated());
    ShowAccount();
    SocialAccount::Instance().m_onChanged.Hear(this, &SettingPopup::ShowAccount);
    SocialAccount::Instance().Refresh();
    _BuildVersion->SetText(GetAppInfo().version);
}

void SettingPopup::ClosePopup() {
    ButtonClicked("BUTTON_CLOSE");
    AnalyticsHandlerHelper::Popup_Action("SettingPopup", ToName(SceneController::GetCurrentScreen()), "Click_Close");
    PopupManager::Instance->Hide();
}

void SettingPopup::ShowHints(bool isOn) {
    Preferences::Get().SetInt(ShowsStartMessage, isOn);
    tutorialOnButton->SetActive(isOn);
    tutorialOffButton->SetActive(!isOn);
}

void SettingPopup::ShowReminders(bool areOn) {
    m_notificationsOnButton->SetActive(!areOn);
    m_notificationsOffButton->SetActive(areOn);
}

void SettingPopup::ShowSignIn(bool isSignedIn) {
    googleSignInButton->SetActive(!isSignedIn);
    googleSignOutButton->SetActive(isSignedIn);
    for (const auto& button : {googleAchievementButton, m_leaderboardsButton})
        button->m_tint = isSignedIn ? m_btnNormalColor : m_btnDisableColor;
}

void SettingPopup::ShowAccount() {
    const bool isConnected = SocialAccount::IsConnected();
    m_connectButton->GetObject().SetActive(!isConnected);
    m_connectButton->SetInteractable(!SocialAccount::Instance().IsBusy());
    m_connectedName->GetObject().SetActive(isConnected);
    m_connectedName->SetText(SocialAccount::GetName());
}

void SettingPopup::OnMusicSliderChanged(float volume) { SoundController::pInstance()->pMusicVolume(volume); }
void SettingPopup::OnSFXSliderChanged(float volume) { SoundController::pInstance()->pSFXVolume(volume); }
void SettingPopup::TutorialOnButtonClicked() { ShowHints(false); }
void SettingPopup::TutorialOffButtonClicked() { ShowHints(true); }

// Labels translate themselves, but texts that code composes need the screen to be opened again. Analytics must not
// count that as a visit.
void SettingPopup::ChooseLanguage(int number) {
    LocalizationUtility::ChooseLanguage(static_cast<Language>(number));
    const OzyX::AnalyticsHandler::Silence silence;
    UIScreen* screen = ScreenController::Instance ? ScreenController::Instance->GetCurrentScreen() : nullptr;
    for (Component* shown : std::initializer_list<Component*>{screen, UIHUD::Instance.Get()})
        if (shown && shown->GetObject().IsActive()) {
            shown->GetObject().SetActive(false);
            shown->GetObject().SetActive(true);
        }
}

void SettingPopup::SelectControlSet1() { Preferences::Get().SetInt(ControlOption, Pad); }
void SettingPopup::SelectControlSet2() { Preferences::Get().SetInt(ControlOption, Buttons); }
void SettingPopup::SetQualitySettingsAuto() { SetQuality(QualityChoice::Auto); }
void SettingPopup::SetQualitySettingsHigh() { SetQuality(QualityChoice::High); }
void SettingPopup::SetQualitySettingsLow() { SetQuality(QualityChoice::Low); }

void SettingPopup::NotificationsOnButtonClicked() {
    Reminders::Get().SetAllowed(true);
    ShowReminders(true);
}

void SettingPopup::NotificationsOffButtonClicked() {
    Reminders::Get().SetAllowed(false);
    ShowReminders(false);
}

void SettingPopup::HelpAndSupportButtonClicked() { FollowLink(ReadSupportLinks().help); }
void SettingPopup::FeedBackButtonClicked() { FollowLink(WriteFeedbackAddress()); }
void SettingPopup::PrivacyPolicyButtonClicked() { FollowLink(ReadSupportLinks().privacy); }
void SettingPopup::TermsOfServiceButtonClicked() { FollowLink(ReadSupportLinks().terms); }
void SettingPopup::ResetUser() { UserReset::Ask(); }

void SettingPopup::GoogleSignInClicked() {
    GameServices::Get().SignIn(true, IfAlive(this, [this](bool isSignedIn) {
                                   ShowSignIn(isSignedIn);
                                   if (!isSignedIn) ToastMessage::ShowHint("GAMES_NOT_SIGNED_IN");
                               }));
}

void SettingPopup::GoogleSignOutClicked() {
    GPGSAdapter::Instance().SignOut();
    ShowSignIn(false);
}

void SettingPopup::ShowGPGSAchievements() {
    if (GPGSAdapter::Authenicated()) GPGSAdapter::Instance().ShowAchievementsUI();
    else AskToSignIn();
}

// Right after a sign-in, no scores have been reported yet.
void SettingPopup::ShowGPGSLeaderboards() {
    if (!GPGSAdapter::Authenicated()) return AskToSignIn();
    GPGSAchievementsManager::ReportScores();
    GPGSAdapter::Instance().ShowLeaderboardsUI();
}

void SettingPopup::ConnectAccount() { SocialAccount::Instance().Connect(); }
