#pragma once
// The race stands still: resume it, change the controls or the volumes, or leave it.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

class UiPauseScreen : public UIScreen {
public:
    engine::Ref<engine::Object> quitRaceContent, controlsContent, audioContent; // at most one is shown
    engine::Ref<engine::Slider> musicSlider, sfxSlider;
    engine::Ref<engine::Object> m_expectedTrophyCountObject; // ranked races
    engine::Ref<engine::Label> m_expectedTrophyCountText, m_expectedTrophyLostNumberText;
    std::vector<engine::Ref<engine::Object>> m_layoutMarks; // on the three arrangements of the buttons
    MORE_FIELDS(UIScreen, quitRaceContent, controlsContent, audioContent, musicSlider, sfxSlider,
                m_expectedTrophyCountObject, m_expectedTrophyCountText, m_expectedTrophyLostNumberText, m_layoutMarks)
    MORE_HANDLERS(UIScreen, ResumeButtonPressed, ControlsButtonPressed, AudioButtonPressed, QuitRaceButtonPressed,
                  OnQuitConfirmPressed, Control1Selected, Control2Selected, Control3Selected, OnValueChangedMusicSlider,
                  OnValueChangedSFXSlider)

    void ResumeButtonPressed();
    void ControlsButtonPressed();
    void AudioButtonPressed();
    void QuitRaceButtonPressed();
    void OnQuitConfirmPressed();
    void Control1Selected();
    void Control2Selected();
    void Control3Selected();
    void OnValueChangedMusicSlider(float volume);
    void OnValueChangedSFXSlider(float volume);

    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowContent(const engine::Object* content);
    void ChooseLayout(std::size_t number);
    void MarkLayout();
};
