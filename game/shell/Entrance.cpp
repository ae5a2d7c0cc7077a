/*
 * Lets an object fly, grow and fade into its place whenever it is enabled.
 */
#include "Entrance.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"

using namespace engine;

REGISTER_COMPONENT(Entrance)

void Entrance::OnCreate() {
    // Remembered once, as OnEnable moves the rect away and an interrupted entrance would otherwise
    // shift the target.
    m_place = GetObject().Get<Rect>()->m_position;
    if (!GetObject().Get<Group>()) GetObject().Add<Group>();
}

void Entrance::OnEnable() {
    Object& object = GetObject();
    Rect& rect = *object.Get<Rect>();
    Tween::Cancel(object);
    rect.m_position = m_place + m_from;
    rect.m_scale = Vec2(m_scale);
    object.Get<Group>()->m_alpha = 0;
    if (m_from != Vec2(0)) Tween::Move(object, m_place, m_seconds, {.ease = Ease::OutBack, .delay = m_delay});
    if (m_scale != 1) Tween::Scale(object, Vec2(1), m_seconds, {.ease = Ease::OutBack, .delay = m_delay});
    // Fades in half the time: with 0.4 seconds of movement, it is opaque after 0.2.
    Tween::Alpha(object, 1, m_seconds / 2, {.delay = m_delay});
}
