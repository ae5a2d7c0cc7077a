#include "Layouts.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(ScrollView)
REGISTER_COMPONENT(ScrollBar)

namespace {

constexpr float Friction = 2.2f;   // a second
constexpr float PullBack = 14;     // toward the edge, a second
constexpr float Stretch = 0.35f;   // of the finger's way beyond an edge
constexpr float WheelStep = 170;   // units
constexpr float SlowestCoast = 12; // units a second

const Rect& RectOf(const Component& component) {
    if (const Rect* rect = component.GetObject().Get<Rect>()) return *rect;
    throw std::runtime_error(component.GetObject().m_name + " has no Rect");
}

} // namespace

void ScrollView::OnEnable() {
    m_isNew = true;
    m_velocity = {0, 0};
    m_slideSeconds = 0;
}

Vec2 ScrollView::GetOffset() const {
    const Placing content = m_content->GetPlacing(), view = RectOf(*this).GetPlacing();
    return view.ToLocal(content.ToCanvas(content.LocalBox().low)) - view.LocalBox().low;
}

Vec2 ScrollView::GetHidden() const { return m_content->GetSize() * m_content->m_scale - RectOf(*this).GetSize(); }

Vec2 ScrollView::FindRest(Vec2 offset) const {
    const Vec2 hidden = GetHidden();
    const auto rest = [&](float at, float more, float pivot) {
        return more > 0 ? std::clamp(at, -more, 0.0f) : -more * pivot; // what fits lies where its pivot says
    };
    return {m_isHorizontal ? rest(offset.x, hidden.x, m_content->m_pivot.x) : offset.x,
            m_isVertical ? rest(offset.y, hidden.y, m_content->m_pivot.y) : offset.y};
}

Vec2 ScrollView::GetPosition() const {
    const Vec2 hidden = GetHidden(), offset = GetOffset();
    return {hidden.x > 0 ? Clamp01(-offset.x / hidden.x) : 0, hidden.y > 0 ? Clamp01(-offset.y / hidden.y) : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    m_velocity = {0, 0};
    m_slideSeconds = 0;
    const Vec2 offset = GetOffset();
    Shift(FindRest(-GetHidden() * position) - offset);
}

void ScrollView::Shift(Vec2 change) {
    if (!m_isHorizontal) change.x = 0;
    if (!m_isVertical) change.y = 0;
    if (change == Vec2(0)) return;
    m_content->m_position += change;
    GetWorld().Guard(this, "scrolling", [this] { m_onScroll.Raise(GetPosition()); });
}

void ScrollView::ScrollTo(const Rect& child, float seconds) {
    if (m_isNew) OnLateFrame(); // after a long frame nothing has its place yet
    const Box view = RectOf(*this).GetWorldBox(), box = child.GetWorldBox();
    const Vec2 offset = GetOffset();
    m_velocity = {0, 0};
    m_slide = FindRest(offset + (view.Centre() - box.Centre()) / RectOf(*this).GetPlacing().Scale()) - offset;
    m_slideSeconds = seconds;
    if (seconds <= 0) Shift(m_slide);
}

bool ScrollView::TakesDrag(Vec2 change) const {
    const bool isSideways = std::abs(change.x) > std::abs(change.y);
    return isSideways ? m_isHorizontal : m_isVertical;
}

void ScrollView::PointerDown(Vec2 point) {
    const Life life = GetLife();
    Control::PointerDown(point);
    if (!life.IsAlive()) return;
    m_last = point;
    m_moved = m_velocity = {0, 0};
    m_slideSeconds = 0;
}

void ScrollView::PointerMoved(Vec2 point) {
    if (!m_isDragged) {
        m_isDragged = true;
        GetWorld().Guard(this, "a drag's start", [this] { m_onDragStart.Raise(); });
        if (!m_content) return;
    }
    const Rect& rect = RectOf(*this);
    Vec2 change = rect.ToLocal(point) - rect.ToLocal(m_last);
    m_last = point;
    const Vec2 offset = GetOffset(), beyond = offset - FindRest(offset);
    if (beyond.x * change.x > 0) change.x *= Stretch;
    if (beyond.y * change.y > 0) change.y *= Stretch;
    m_moved += change;
    Shift(change);
}

void ScrollView::PointerUp(Vec2 point, bool isClick) {
    const Life life = GetLife();
    Control::PointerUp(point, isClick);
    if (!life.IsAlive() || IsPressed() || !m_isDragged) return;
    if (m_velocity == Vec2(0)) OnLateFrame(); // a flick between two frames has its speed, too
    m_isDragged = false;
    GetWorld().Guard(this, "a drag's end", [this] { m_onDragEnd.Raise(); });
}

void ScrollView::Roll(float steps) {
    const Vec2 push = m_isVertical ? Vec2(0, -steps) : Vec2(steps, 0);
    m_velocity += push * WheelStep * Friction;
}

void ScrollView::OnLateFrame() {
    const float seconds = GetWorld().m_frameSeconds;
    if (m_isNew) { // shows up where it belongs, without sliding there
        m_isNew = false;
        ForceLayout(GetObject());
        const Vec2 offset = GetOffset();
        m_content->m_position += FindRest(offset) - offset;
    }
    if (seconds <= 0) return;
    if (m_isDragged) {
        m_velocity = Lerp(m_velocity, m_moved / seconds, 15 * seconds);
        m_moved = {0, 0};
    } else if (!IsPressed()) {
        Coast(seconds);
    }
}

void ScrollView::Coast(float seconds) {
    if (m_slideSeconds > 0) {
        const float left = std::max(0.0f, 1 - seconds / m_slideSeconds);
        const Vec2 step = m_slide * (1 - left * left);
        m_slide -= step;
        m_slideSeconds -= seconds;
        return Shift(step);
    }
    const Vec2 offset = GetOffset(), back = FindRest(offset) - offset;
    Vec2 change = m_velocity * seconds;
    m_velocity *= std::exp(-Friction * seconds);
    if (glm::length(m_velocity) < SlowestCoast) m_velocity = {0, 0};
    const auto pull = [&](float need, float& velocity, float& step) {
        if (std::abs(need) < 0.01f) return;
        velocity *= std::exp(-PullBack * seconds);
        step = std::abs(need) < 0.5f ? need : step * 0.3f + need * (1 - std::exp(-PullBack * seconds));
    };
    pull(back.x, m_velocity.x, change.x);
    pull(back.y, m_velocity.y, change.y);
    Shift(change);
}

void ScrollBar::OnEnable() {
    if (!m_view) m_view = GetObject().GetInParents<ScrollView>();
}

void ScrollBar::PointerDown(Vec2 point) {
    const Life life = GetLife();
    Control::PointerDown(point);
    if (life.IsAlive()) PointerMoved(point);
}

// The knob's middle follows the finger.
void ScrollBar::PointerMoved(Vec2 point) {
    const Rect& rect = RectOf(*this);
    const Box box = rect.GetPlacing().LocalBox();
    const Vec2 room = glm::max(box.Size() - m_knob->GetSize(), Vec2(1));
    const Vec2 part = glm::clamp((rect.ToLocal(point) - box.low - m_knob->GetSize() * 0.5f) / room, Vec2(0), Vec2(1));
    const Vec2 now = m_view->GetPosition();
    m_view->SetPosition(box.Size().y > box.Size().x ? Vec2(now.x, part.y) : Vec2(part.x, now.y));
}

void ScrollBar::OnLateFrame() {
    const Vec2 size = RectOf(*this).GetSize();
    const int axis = size.y > size.x ? 1 : 0;
    const Rect& shown = *m_view->m_content;
    const float content = shown.GetSize()[axis] * shown.m_scale[axis], view = RectOf(*m_view).GetSize()[axis];
    const float part = content > view ? std::max(view / content, 0.1f) : 1;
    m_knob->GetObject().SetActive(part < 1); // nothing to scroll, nothing to see
    if (auto* groove = GetObject().Get<Graphic>()) groove->SetEnabled(part < 1);
    const float low = m_view->GetPosition()[axis] * (1 - part);
    m_knob->m_anchorMin[axis] = low;
    m_knob->m_anchorMax[axis] = low + part;
    m_knob->m_position[axis] = m_knob->m_size[axis] = 0;
}

} // namespace engine
