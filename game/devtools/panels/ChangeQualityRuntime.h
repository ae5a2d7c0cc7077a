#pragma once
// Sets how the picture is drawn, as long as the last toggle is on. Otherwise the game's quality level counts.
#include "engine/interface/Elements.h"
#include "game/shell/settings/QualitySetting.h"

class ChangeQualityRuntime : public engine::Component {
public:
    using Toggles = std::vector<engine::Ref<engine::Toggle>>;
    engine::Ref<engine::Label> m_memory;
    Toggles m_textureQuality, m_vSync, m_resolution; // one of each is on
    engine::Ref<engine::Toggle> m_disablePPS, m_disableReflection, m_setAllToGamePlay;
    FIELDS(m_memory, m_textureQuality, m_vSync, m_resolution, m_disablePPS, m_disableReflection, m_setAllToGamePlay)
    HANDLERS(OnValueChangeTextureQuality, OnValueChangeVSync, OnValueChangeResolution, OnValueChangePPS,
             OnValueChangeReflection, OnValueChangeSetAllValues, OnCloseClick)

    void CheckCurrent();
    static int GetEnabledToggleIndex(const Toggles& toggles); // 0 when none is
    void OnValueChangeTextureQuality();
    void OnValueChangeVSync();
    void OnValueChangeResolution();
    void OnValueChangePPS();
    void OnValueChangeReflection();
    void OnValueChangeSetAllValues();
    void OnCloseClick();

    Settings _currentSetting;
    bool setAllToGamePlay = false;
    void OnEnable() override { CheckCurrent(); }

private:
    void Apply() const;
};
