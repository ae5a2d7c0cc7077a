/*
 * Passes control input out and scene results in. Boost, Wave and SetChase raise events for
 * subscribers, while CountJump and ShowStatus update the display through the component references.
 */
#pragma once
#include "engine/interface/Layouts.h"

// The workshop's controls: shows what happens in the scene and changes it.
class WorkshopPanel : public engine::Component {
public:
    // Null until OnCreate runs; a panel created later replaces it.
    static inline engine::Ref<WorkshopPanel> Instance;
    void Boost() { m_onBoost.Raise(); }
    void Wave() { m_onWave.Raise(); }
    // Raises no event, so a change is seen only by reading m_speed.
    void SetSpeed(float speed) { m_speed = speed; }
    void SetChase(bool isOn) { m_onChase.Raise(isOn); }
    void SetName(const std::string& name);
    void CountJump(float length);
    void ShowStatus(const std::string& text) { m_status->SetText(text); }
    void OnCreate() override;
    void OnStart() override;

    engine::Event<> m_onBoost, m_onWave;
    engine::Event<bool> m_onChase;
    float m_speed = 14;
    // In order of arrival, one row each; ShowJumps must follow a change.
    std::vector<float> m_lengths; // of the jumps

    engine::Ref<engine::Label> m_title, m_status, m_jumps;
    engine::Ref<engine::RowList> m_rows;
    engine::Ref<engine::Line> m_reach;
    engine::Ref<engine::Image> m_map, m_portrait;
    engine::Ref<engine::Effect> m_confetti;
    FIELDS(m_title, m_status, m_jumps, m_rows, m_reach, m_map, m_portrait, m_confetti)
    HANDLERS(Boost, Wave, SetSpeed, SetChase, SetName)

private:
    void ShowJumps();
};
