// What can be pressed, and what a press does to it.
#include "Elements.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Control)
REGISTER_COMPONENT(Button)
REGISTER_COMPONENT(Toggle)
REGISTER_COMPONENT(Slider)

namespace {

// An error in a handler ends the handler, not the frame.
template <class... Args>
void Tell(Control& control, const char* what, const Event<Args...>& event, const std::type_identity_t<Args>&... args) {
    control.GetWorld().Guard(&control, what, [&] { event.Raise(args...); });
}

} // namespace

bool Control::CanBePressed() const {
    if (!m_isInteractable || !IsEnabled() || !GetObject().IsActive()) return false;
    for (const Object* object = &GetObject(); object; object = object->GetParent())
        if (const Group* group = object->Get<Group>(); group && !group->m_isInteractable) return false;
    return true;
}

void Control::SetInteractable(bool isOn) {
    m_isInteractable = isOn;
    if (!isOn) LetGo();
}

void Control::OnDisable() { LetGo(); }

void Control::LetGo() {
    Input::Get().Forget(*this);
    const Life life = GetLife();
    while (life.IsAlive() && IsPressed()) PointerUp(Input::Get().GetPointer(), false);
}

void Control::PointerDown(Vec2) {
    if (m_fingers++ == 0) Tell(*this, "a press", m_onDown);
}

void Control::PointerUp(Vec2, bool isClick) {
    if (m_fingers == 0) return;
    const Life life = GetLife();
    if (--m_fingers == 0) Tell(*this, "a release", m_onUp);
    if (isClick && life.IsAlive()) Tell(*this, "a click", m_onClick);
}

void Button::PointerUp(Vec2 point, bool isClick) {
    if (isClick && s_onSound && !m_sound.empty()) s_onSound(*this);
    Control::PointerUp(point, isClick);
}

void Button::Click() {
    if (!CanBePressed()) return;
    PointerDown({});
    if (IsPressed()) PointerUp({}, true);
}

// A quick push in, and a spring back that overshoots a little.
void Button::OnFrame() {
    const float target = IsPressed() ? 1.0f : 0.0f;
    if (m_depth == target && m_speed == 0) return;
    const float step = 1.0f / 240;
    for (float left = std::min(GetWorld().m_frameSeconds, 0.05f); left > 0; left -= step) {
        m_speed += ((target - m_depth) * 1400 - m_speed * (IsPressed() ? 75.0f : 38.0f)) * step;
        m_depth += m_speed * step;
    }
    if (std::abs(m_depth - target) < 0.003f && std::abs(m_speed) < 0.05f) m_depth = target, m_speed = 0;
}

void Toggle::OnEnable() { Show(); }

void Toggle::Show() {
    if (m_mark) m_mark->SetActive(m_isOn);
}

void Toggle::PointerUp(Vec2 point, bool isClick) {
    const Life life = GetLife();
    Button::PointerUp(point, isClick);
    if (isClick && life.IsAlive()) Set(!m_isOn || !m_group.empty()); // of a group one stays on
}

// The others of its group: those below the nearest object that holds any.
std::vector<Toggle*> Toggle::FindOthers() const {
    std::vector<Toggle*> others;
    if (m_group.empty()) return others;
    const auto collect = [&](const auto& self, const Object& object) -> void {
        if (Toggle* toggle = object.Get<Toggle>(); toggle && toggle != this && toggle->m_group == m_group)
            others.push_back(toggle);
        for (std::size_t i = 0; i < object.GetChildCount(); ++i) self(self, object.GetChild(i));
    };
    for (const Object* object = &GetObject(); object && others.empty(); object = object->GetParent())
        collect(collect, *object);
    return others;
}

void Toggle::Set(bool isOn) {
    if (m_isOn == isOn) return;
    const std::vector<Toggle*> others = isOn ? FindOthers() : std::vector<Toggle*>{};
    const std::vector<Ref<Toggle>> alive(others.begin(), others.end());
    m_isOn = isOn;
    Show();
    for (const Ref<Toggle>& other : alive)
        if (other) other->Set(false);
    if (GetLife().IsAlive()) Tell(*this, "a change", m_onChange, isOn);
}

void Toggle::SetQuietly(bool isOn) {
    if (isOn)
        for (Toggle* other : FindOthers()) other->SetQuietly(false);
    m_isOn = isOn;
    Show();
}

void Slider::OnEnable() {
    m_value = Fit(m_value);
    Show();
}

float Slider::Fit(float value) const {
    return std::clamp(m_isWhole ? std::round(value) : value, std::min(m_low, m_high), std::max(m_low, m_high));
}

void Slider::Show() {
    const float part = m_high == m_low ? 0 : (m_value - m_low) / (m_high - m_low);
    if (m_bar) m_bar->m_fill = part;
    if (m_knob) m_knob->m_anchorMin.x = m_knob->m_anchorMax.x = part;
}

void Slider::Set(float value) {
    const float before = m_value;
    SetQuietly(value);
    if (m_value != before) Tell(*this, "a change", m_onChange, m_value);
}

void Slider::SetQuietly(float value) {
    m_value = Fit(value);
    Show();
}

void Slider::PointerDown(Vec2 point) {
    const Life life = GetLife();
    Control::PointerDown(point);
    if (life.IsAlive()) PointerMoved(point);
}

void Slider::PointerMoved(Vec2 point) {
    const Rect* rect = GetObject().Get<Rect>();
    if (!rect || rect->GetSize().x <= 0) return;
    const float part = Clamp01(rect->ToLocal(point).x / rect->GetSize().x + rect->m_pivot.x);
    Set(m_low + (m_high - m_low) * part);
}

} // namespace engine
