#include "CountDownTextAnimation.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Rect.h"

using namespace engine;

REGISTER_COMPONENT(CountDownTextAnimation)
REGISTER_COMPONENT(CountDownGraphic)

namespace {
constexpr float PhaseSeconds = 0.5f;
constexpr float Outside = 1500, BigScale = 5;
} // namespace

void CountDownTextAnimation::OnEnable() {
    t = 0;
    Apply();
}

void CountDownTextAnimation::OnFrame() {
    t += GetWorld().m_frameSeconds;
    Apply();
}

void CountDownTextAnimation::Apply() {
    const float in = Clamp01(t / PhaseSeconds), out = Clamp01(t / PhaseSeconds - 2);
    Rect& rect = *GetObject().Get<Rect>();
    rect.m_position.x = (in - 1 + out) * Outside;
    rect.m_scale = Vec2(Lerp(BigScale, 1, in) + (BigScale - 1) * out);
}

void CountDownGraphic::OnEnable() {
    for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i) GetObject().GetChild(i).SetActive(false);
    m_next = 0;
    Invoke(&CountDownGraphic::ShowNext, PhaseSeconds, 1);
}

void CountDownGraphic::OnDisable() { CancelInvoke(); }

void CountDownGraphic::ShowNext() {
    if (m_next < GetObject().GetChildCount()) GetObject().GetChild(m_next++).SetActive(true);
}
