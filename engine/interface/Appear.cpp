#include "Elements.h"
#include "Tween.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Appear)

void Appear::OnEnable() {
    Rect* rect = GetObject().Get<Rect>();
    if (!rect) return;
    m_home = {rect->m_position, rect->m_scale};
    Show(0);
    const auto show = [this, time = ++m_times](float part) {
        if (time == m_times) Show(part); // ignores the tween of an earlier showing
    };
    Tween::Number(GetObject(), 0, 1, m_seconds, IfAlive(this, show), {.ease = Ease::OutBack, .delay = m_delay});
}

// If hidden half way, it must be back at its place later.
void Appear::OnDisable() { Show(1); }

void Appear::Show(float part) {
    Rect* rect = GetObject().Get<Rect>();
    if (!rect || !m_home) return;
    if (m_from != Vec2(0)) rect->m_position = m_home->position + m_from * (1 - part); // else others may place it
    rect->m_scale = m_home->scale * (m_scale + (1 - m_scale) * part);
    Group* group = GetObject().Get<Group>();
    (group ? *group : GetObject().Add<Group>()).m_alpha = Clamp01(part * 2);
    if (part == 1) m_home.reset();
}

} // namespace engine
