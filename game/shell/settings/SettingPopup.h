#pragma once
// Sound, language, controls, graphics and reminders, each of which takes effect at once; ways to help; and a new start.
#include "game/shell/popups/UiPopup.h"

#include <vector>

namespace engine {
class Slider;
class Toggle;
} // namespace engine

class SettingPopup : public UiPopup {
public:
    engine::Ref<engine::Slider> musicSlider, sfxSlider;
    engine::Ref<engine::Object> tutorialOnButton, tutorialOffButton;               // the two faces of one switch
    engine::Ref<engine::Object> m_notificationsOnButton, m_notificationsOffButton; // of another
    std::vector<engine::Ref<engine::Toggle>> m_languages;                          // in the order of Language
    std::vector<engine::Ref<engine::Toggle>> m_qualities;                          // in the order of QualityChoice
    engine::Ref<engine::Toggle> m_controlSet1, m_controlSet2;
    engine::Ref<engine::Label> _BuildVersion;
    MORE_FIELDS(UiPopup, musicSlider, sfxSlider, tutorialOnButton, tutorialOffButton, m_notificationsOnButton,
                m_notificationsOffButton, m_languages, m_qualities, m_controlSet1, m_controlSet2, _BuildVersion)
    MORE_HANDLERS(UiPopup, ClosePopup, OnMusicSliderChanged, OnSFXSliderChanged, TutorialOnButtonClicked,
                  TutorialOffButtonClicked, ChooseLanguage, SelectControlSet1, SelectControlSet2,
                  SetQualitySettingsAuto, SetQualitySettingsHigh, SetQualitySettingsLow, NotificationsOnButtonClicked,
                  NotificationsOffButtonClicked, HelpAndSupportButtonClicked, FeedBackButtonClicked,
                  PrivacyPolicyButtonClicked, TermsOfServiceButtonClicked, ResetUser)

    void OnEnable() override;
    void ClosePopup();
    void OnMusicSliderChanged(float volume);
    void OnSFXSliderChanged(float volume);
    void TutorialOnButtonClicked();  // switches the hints off
    void TutorialOffButtonClicked(); // and on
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

private:
    void ShowHints(bool isOn);
    void ShowReminders(bool areOn);
};
