/*
 * Lets a tester override texture quality, vertical sync, resolution, post-processing and
 * reflections through toggles. Each handler reads its toggle into _currentSetting, stores the
 * choice in the preferences and calls Apply. Apply hands the whole setting to QualitySetting, but
 * only while setAllToGamePlay is true. CheckCurrent, which runs when the panel is enabled, first
 * moves the toggles and then calls the handlers itself to bring the setting in line with them.
 */
#include "ChangeQualityRuntime.h"

#include "PerformanceToolHandler.h"
#include "SwitchBoard.h"
#include "engine/core/TemplateFile.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(ChangeQualityRuntime)

namespace {

constexpr const char *ResolutionKey = "PREF_KEY_RESOLUTION", *VSyncKey = "PREF_KEY_VSYNC",
                     *TextureKey = "PREF_KEY_TEXTURE_QUALITY", *PPSKey = "PREF_KEY_PPS_DISABLE",
                     *ReflectionKey = "PREF_KEY_ENVIRONMENT_DISABLE", *GamePlayKey = "PREF_KEY_SET_ALL_TO_GAME_PLAY";

void Keep(const char* key, int value) { Preferences::Get().SetInt(key, value); }

void Choose(const ChangeQualityRuntime::Toggles& toggles, int index) {
    // The at call throws when the list has no toggle for the index, so the lists need one for each
    // value that can be shown.
    toggles.at(static_cast<std::size_t>(index))->SetQuietly(true);
}

} // namespace

int ChangeQualityRuntime::GetEnabledToggleIndex(const Toggles& toggles) {
    return static_cast<int>(SwitchBoard::GetChosen(toggles));
}

// The order matters: the handlers read the toggles and overwrite the preferences, so the shown
// settings and the kept resolution must be fetched and chosen before the first handler runs.
void ChangeQualityRuntime::CheckCurrent() {
    const Preferences& kept = Preferences::Get();
    const int last = static_cast<int>(m_resolution.size()) - 1;
    const auto* quality = QualityControl::QualitySetting::Instance.Get();
    // Without a QualitySetting the panel falls back on its own last values.
    const Settings used = quality ? quality->GetShown() : _currentSetting;
    // Dividing by 1000.0 keeps the fraction for the rounding: 7600 megabytes show as 8 GB.
    m_memory->SetText("RAM " + std::to_string(RoundToEven(GetDevice().memoryMegabytes / 1000.0)) + " GB");
    Choose(m_textureQuality, static_cast<int>(used.textureQuality));
    Choose(m_vSync, static_cast<int>(used.VSyncCount));
    // With nothing kept, the last toggle is chosen. The clamp catches a kept index that no longer
    // fits the list: 7 becomes 4 when there are five toggles.
    Choose(m_resolution, std::clamp(kept.GetInt(ResolutionKey, last), 0, last));
    OnValueChangeTextureQuality();
    OnValueChangeVSync();
    OnValueChangeResolution();
    OnValueChangePPS();
    OnValueChangeReflection();
    OnValueChangeSetAllValues();
}

void ChangeQualityRuntime::OnValueChangeTextureQuality() {
    // The index is cast straight to the enumeration, so the toggles must be listed in the order of
    // its values. The same holds for m_vSync.
    _currentSetting.textureQuality = static_cast<TextureQuality>(GetEnabledToggleIndex(m_textureQuality));
    Keep(TextureKey, GetEnabledToggleIndex(m_textureQuality));
    Apply();
}
void ChangeQualityRuntime::OnValueChangeVSync() {
    _currentSetting.VSyncCount = static_cast<VSYNC_COUNT>(GetEnabledToggleIndex(m_vSync));
    Keep(VSyncKey, GetEnabledToggleIndex(m_vSync));
    Apply();
}
void ChangeQualityRuntime::OnValueChangeResolution() {
    constexpr int Least = 60, Step = 10; // percent
    // Index 0 gives 60 percent, index 2 gives 80 and index 4 gives 100. The preference below keeps
    // the index, not the percentage.
    _currentSetting.Resolution = GetEnabledToggleIndex(m_resolution) * Step + Least;
    Keep(ResolutionKey, GetEnabledToggleIndex(m_resolution));
    Apply();
}
void ChangeQualityRuntime::OnValueChangePPS() {
    _currentSetting.PPS_Disable = m_disablePPS->m_isOn;
    Keep(PPSKey, m_disablePPS->m_isOn);
    Apply();
}
void ChangeQualityRuntime::OnValueChangeReflection() {
    _currentSetting.REFLECTION_Disable = m_disableReflection->m_isOn;
    Keep(ReflectionKey, m_disableReflection->m_isOn);
    Apply();
}
void ChangeQualityRuntime::OnValueChangeSetAllValues() {
    // The old state is needed to notice the change from on to off.
    const bool wasOn = std::exchange(setAllToGamePlay, m_setAllToGamePlay->m_isOn);
    Keep(GamePlayKey, setAllToGamePlay);
    auto* quality = QualityControl::QualitySetting::Instance.Get();
    // Gives up the override just once, when the toggle goes off. CheckCurrent also comes through
    // here with the toggle off, and must not disturb a setting that this panel did not hold.
    if (quality && wasOn && !setAllToGamePlay) quality->Hold({});
    Apply();
}

void ChangeQualityRuntime::Apply() const {
    auto* quality = QualityControl::QualitySetting::Instance.Get();
    if (quality && setAllToGamePlay) quality->Hold(_currentSetting);
}

void ChangeQualityRuntime::OnCloseClick() {
    PerformanceToolHandler::instance->DisableOject(PerformanceToolHandler::QualitySlot);
}
