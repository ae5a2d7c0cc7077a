#pragma once
// Sound, race hints, picture quality, and the game's version.
#include "UiPopup.h"

namespace engine {
class Slider;
}

class SettingPopup : public UiPopup {
public:
    engine::Ref<engine::Slider> musicSlider, sfxSlider;
    engine::Ref<engine::Object> tutorialOnButton, tutorialOffButton; // the two faces of one switch
    engine::Ref<engine::Label> _BuildVersion;
    MORE_FIELDS(UiPopup, musicSlider, sfxSlider, tutorialOnButton, tutorialOffButton, _BuildVersion)
    MORE_HANDLERS(UiPopup, ClosePopup, OnMusicSliderChanged, OnSFXSliderChanged, TutorialOnButtonClicked,
                  TutorialOffButtonClicked, SetQualitySettingsHigh, SetQualitySettingsLow)

    void OnEnable() override;
    void ClosePopup();
    void OnMusicSliderChanged(float volume);
    void OnSFXSliderChanged(float volume);
    void TutorialOnButtonClicked();  // switches the hints off
    void TutorialOffButtonClicked(); // and on
    void SetQualitySettingsHigh();
    void SetQualitySettingsLow();

private:
    void ShowHints(bool isOn);
};
