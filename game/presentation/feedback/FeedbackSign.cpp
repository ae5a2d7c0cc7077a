#include "FeedbackSign.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"

#include <cmath>

using namespace engine;

REGISTER_COMPONENT(FeedbackSign)
REGISTER_COMPONENT(Heartbeat)

namespace {
constexpr float SlamSeconds = 0.09f, SettleSeconds = 0.16f, LeavingPart = 0.35f;
constexpr float Overshoot = 0.9f;
constexpr double BeatSeconds = 0.95; // as long as the sound of low health
constexpr float LeastBeat = 0.45f;
} // namespace

void FeedbackSign::Show() { ShowAt(GetHome()); }

void FeedbackSign::ShowAt(Vec2 place) {
    GetHome();
    m_place = place;
    m_time = 0;
    GetObject().SetActive(true);
    Pose();
}

Vec2 FeedbackSign::GetHome() {
    if (!m_home) m_home = GetObject().Get<Rect>()->m_position;
    return *m_home;
}

void FeedbackSign::OnFrame() {
    m_time += GetWorld().m_frameSeconds;
    if (m_time < m_seconds) return Pose();
    GetObject().SetActive(false);
}

void FeedbackSign::Pose() {
    const float slam = Clamp01(m_time / SlamSeconds), settle = Clamp01((m_time - SlamSeconds) / SettleSeconds),
                leaving = Clamp01(1 - (1 - m_time / m_seconds) / LeavingPart);
    Rect& rect = *GetObject().Get<Rect>();
    rect.m_scale = Vec2(slam < 1 ? Lerp(m_slam, Overshoot, slam) : Lerp(Overshoot, 1, settle));
    rect.m_position = m_place + Vec2(0, m_rise * leaving * leaving);
    GetObject().Get<Group>()->m_alpha = 1 - leaving * leaving;
}

void Heartbeat::OnFrame() {
    const double part = std::fmod(GetWorld().m_time, BeatSeconds) / BeatSeconds;
    GetObject().Get<Group>()->m_alpha = LeastBeat + (1 - LeastBeat) * std::exp(-4 * static_cast<float>(part));
}
