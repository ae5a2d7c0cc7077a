#include "HealthBar.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Rect.h"
#include "engine/interface/Tween.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(HealthBar)

namespace {
constexpr float CatchUpSeconds = 0.8f, FadeDelay = 0.1f, FadeSeconds = 1, BlinkSeconds = 0.45f;
constexpr float Danger = 0.3f;
constexpr float Margin = 10, NumberWidth = 44;
constexpr Colour Yellow{1, 0.92f, 0.016f};
} // namespace

Colour HealthBar::ColourOf(float health) const {
    return health <= 0.5f ? Lerp(emptyHealthColor, Yellow, health * 2)
                          : Lerp(Yellow, fullHealthColor, (health - 0.5f) * 2);
}

// m_effect shows how far a gain will fill the bar, or what a loss has taken. A new change replaces an older one.
void HealthBar::Change(float health) {
    const float before = m_filler->m_fill;
    CancelInvoke(&HealthBar::CatchUp);
    CancelInvoke(&HealthBar::Fade);
    Tween::Cancel(m_effect->GetObject());
    m_effect->m_colour.a = 1;
    m_effect->m_fill = std::max(health, before);
    m_wanted = health;
    if (health > before) Invoke(&HealthBar::CatchUp, CatchUpSeconds);
    else CatchUp();
    Show(health);
    Blink(health <= Danger);
    Invoke(&HealthBar::Fade, FadeDelay);
}

// An opponent's number goes along with the end of his bar. The player's, which Change shows, keeps its place.
void HealthBar::Set(float health) {
    m_wanted = health;
    CatchUp();
    m_effect->m_colour.a = 0;
    Show(health);
    if (!m_percent) return;
    const float width = m_filler->GetObject().Get<Rect>()->GetSize().x, end = (1 - health) * width;
    m_percent->GetObject().Get<Rect>()->m_position.x =
        -std::max(std::min(end - NumberWidth / 2, width - NumberWidth), Margin); // from the right
}

void HealthBar::Show(float health) {
    m_filler->m_colour = ColourOf(health);
    if (m_percent) m_percent->SetText(std::to_string(static_cast<int>(health * 100)) + "%");
}

void HealthBar::CatchUp() { m_filler->m_fill = m_wanted; }

void HealthBar::Fade() {
    const Ref<Shape> effect = m_effect;
    Tween::Number(m_effect->GetObject(), 1, 0, FadeSeconds, [effect](float alpha) { effect->m_colour.a = alpha; });
}

void HealthBar::Blink(bool isOn) {
    if (std::exchange(m_isBlinking, isOn) == isOn) return;
    Object& bar = m_filler->GetObject();
    Tween::Cancel(bar);
    Tween::Alpha(bar, isOn ? 0.35f : 1, isOn ? BlinkSeconds : 0, {.repeats = isOn ? -1 : 0, .isBackAndForth = isOn});
}

void HealthBar::OnDisable() {
    CancelInvoke();
    CatchUp();
}
