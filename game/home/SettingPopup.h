#pragma once
// The settings, each of which takes effect at once; links for help; the player's accounts; and the reset of the player.
#include "engine/core/Colour.h"
#include "game/shell/popups/UiPopup.h"

#include <vector>

namespace engine {
class Button;
class Slider;
class Toggle;
} // namespace engine

class SettingPopup : public UiPopup {
public:
    engine::Ref<engine::Slider> musicSlider, sfxSlider;
    engine::Ref<engine::Object> tutorialOnButton, tutorialOffButton;               // the two faces of one switch
    engine::Ref<engine::Object> m_notificationsOnButton, m_notificationsOffButton; // these, too
    std::vector<engine::Ref<engine::Toggle>> m_languages;                          // in the order of Language
    std::vector<engine::Ref<engine::Toggle>> m_qualities;                          // in the order of QualityChoice
    engine::Ref<engine::Toggle> m_controlSet1, m_controlSet2;
    engine::Ref<engine::Object> googleSignInButton, googleSignOutButton; // one of them shows
    engine::Ref<engine::Button> googleAchievementButton, m_leaderboardsButton;
    engine::Colour m_btnNormalColor, m_btnDisableColor;
    engine::Ref<engine::Button> m_connectButton; // to an account of the social network
    engine::Ref<engine::Label> m_connectedName;
    engine::Ref<engine::Label> _BuildVersion;
    MORE_FIELDS(UiPopup, musicSlider, sfxSlider, tutorialOnButton, tutorialOffButton, m_notificationsOnButton,
                m_notificationsOffButton, m_languages, m_qualities, m_controlSet1, m_controlSet2, googleSignInButton,
                googleSignOutButton, googleAchievementButton, m_leaderboardsButton, m_btnNormalColor, m_btnDisableColor,
                m_connectButton, m_connectedName, _BuildVersion)
    MORE_HANDLERS(UiPopup, ClosePopup, OnMusicSliderChanged, OnSFXSliderChanged, TutorialOnButtonClicked,
                  TutorialOffButtonClicked, ChooseLanguage, SelectControlSet1, SelectControlSet2,
                  SetQualitySettingsAuto, SetQualitySettingsHigh, SetQualitySettingsLow, NotificationsOnButtonClicked,
                  NotificationsOffButtonClicked, HelpAndSupportButtonClicked, FeedBackButtonClicked,
                  PrivacyPolicyButtonClicked, TermsOfServiceButtonClicked, ResetUser, GoogleSignInClicked,
                  GoogleSignOutClicked, ShowGPGSAchievements, ShowGPGSLeaderboards, ConnectAccount)

    void OnEnable() override;
    void ClosePopup();
    void OnMusicSliderChanged(float volume);
    void OnSFXSliderChanged(float volume);
    void TutorialOnButtonClicked();  // switches the hints off
    void TutorialOffButtonClicked(); // switches them on
    void ChooseLanguage(int number);
    void SelectControlSet1(); // a pad to steer with
    void SelectControlSet2(); // two buttons
    void SetQualitySettingsAuto();
    void SetQualitySettingsHigh();
    void SetQualitySettingsLow();
    void NotificationsOnButtonClicked(); // switches them on
    void NotificationsOffButtonClicked();
    void HelpAndSupportButtonClicked();
    void FeedBackButtonClicked();
    void PrivacyPolicyButtonClicked();
    void TermsOfServiceButtonClicked();
    void ResetUser();
    void GoogleSignInClicked(); // to the platform's game services
    void GoogleSignOutClicked();
    void ShowGPGSAchievements();
    void ShowGPGSLeaderboards();
    void ConnectAccount();

private:
    void ShowHints(bool isOn);
    void ShowReminders(bool areOn);
    void ShowSignIn(bool isSignedIn);
    void ShowAccount();
};
