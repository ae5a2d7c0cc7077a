#include "Input.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/PerRun.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Painter.h"
#include "engine/interface/Tree.h"
#include "engine/text/Text.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <functional>

namespace engine {

namespace {

constexpr float DragStart = 18; // units that a finger may tremble
constexpr float SamePlace = 60; // units between the halves of a double press
constexpr int Mouse = -1, TestFinger = -2, FirstKeyFinger = -100;

struct Click { // the last one by a finger or the mouse
    Ref<Control> control;
    Vec2 point{0};
    double time = -DoublePress; // real seconds
    bool IsRecent() const { return World::Get().m_realTime < time + DoublePress; }
};

// By the first half of a double press.
bool HasJustCome(const Control* control, Vec2 point) {
    const Click& first = OfThisRun<Click>();
    if (!first.IsRecent() || glm::distance(point, first.point) > SamePlace || control == first.control) return false;
    // While the first control still lies on top, nothing has come: the player aims at a button on it or beside it.
    return !first.control || FindTopmost(first.point).control != first.control;
}

ScrollView* FindScrollView(const Object* object) { return object ? object->GetInParents<ScrollView>() : nullptr; }

// One finger scrolls a list: two would pull it to and fro.
bool IsScrolledAlready(const Control* control) {
    return control && control->IsPressed() && dynamic_cast<const ScrollView*>(control);
}

// The nearest control around the touched object that takes this drag.
Control* FindDragged(const Object* object, Vec2 change) {
    for (; object; object = object->GetParent())
        for (Control* control : object->GetAll<Control>())
            if (control->CanBePressed() && control->TakesDrag(change)) return control;
    return nullptr;
}

// "Day*" is the name of Day1 and Day2.
bool IsNamed(const Object& object, std::string_view name) {
    if (!name.ends_with('*')) return object.m_name == name;
    return object.m_name.starts_with(name.substr(0, name.size() - 1));
}

void CollectNamed(Object& object, std::string_view path, std::vector<Control*>& found) {
    if (!object.IsActiveSelf()) return;
    const auto slash = path.find('/');
    if (IsNamed(object, path.substr(0, slash))) {
        const Object* named = slash == path.npos ? &object : object.Find(path.substr(slash + 1));
        if (Control* control = named ? named->Get<Control>() : nullptr) found.push_back(control);
    }
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) CollectNamed(object.GetChild(i), path, found);
}

// The lowest canvas first.
std::vector<Control*> FindControls(const std::string& name) {
    std::vector<Control*> found;
    for (CanvasLayer* canvas : FindCanvases()) CollectNamed(canvas->GetObject(), name, found);
    return found;
}

// Where a finger would reach it: its middle, or a point aside when something small lies there.
std::optional<Vec2> FindReach(const Control& control) {
    const Rect* rect = control.GetObject().Get<Rect>();
    if (!rect || !control.CanBePressed()) return {};
    const Box box = rect->GetWorldBox();
    for (const Vec2 part : {Vec2(0.5f), Vec2(0.25f, 0.5f), Vec2(0.75f, 0.5f), Vec2(0.5f, 0.25f), Vec2(0.5f, 0.75f)}) {
        const Vec2 point = box.low + box.Size() * part;
        if (FindTopmost(point).control == &control) return point;
    }
    return {};
}

void ListReachable(const Object& object, std::string& names) {
    if (!object.IsActiveSelf()) return;
    if (const Control* control = object.Get<Control>(); control && FindReach(*control)) {
        const Object* parent = object.GetParent();
        names += (names.empty() ? "; there are " : ", ") + (parent ? parent->m_name + "/" : "") + object.m_name;
    }
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) ListReachable(object.GetChild(i), names);
}

std::string WhyNot(const std::vector<Control*>& found) {
    if (found.empty()) {
        std::string names;
        for (const CanvasLayer* canvas : FindCanvases()) ListReachable(canvas->GetObject(), names);
        return "no active control has that name" + names;
    }
    const Control& control = *found.back();
    if (!control.CanBePressed()) return "it is not interactable";
    const Rect* rect = control.GetObject().Get<Rect>();
    if (!rect) return "it has no Rect";
    const Hit hit = FindTopmost(rect->GetWorldBox().Centre());
    return hit ? hit.object->m_name + " lies above it" : "it is out of sight";
}

} // namespace

Input& Input::Get() {
    static Input input;
    return input;
}

Touch* Input::FindTouch(int finger) {
    const auto it = std::ranges::find(m_touches, finger, &Touch::finger);
    return it == m_touches.end() ? nullptr : &*it;
}

bool Input::IsButtonHeld() const {
    return std::ranges::any_of(m_touches, [](const Touch& touch) { return touch.phase < Touch::Phase::Ended; });
}
bool Input::IsButtonPressed() const {
    return std::ranges::find(m_touches, Touch::Phase::Began, &Touch::phase) != m_touches.end();
}
bool Input::IsButtonReleased() const {
    return std::ranges::find(m_touches, Touch::Phase::Ended, &Touch::phase) != m_touches.end();
}

bool Input::IsOverInterface(int finger) const {
    const auto it = std::ranges::find(m_touches, finger, &Touch::finger);
    if (it == m_touches.end() && finger != Mouse) return false;
    return static_cast<bool>(FindTopmost(it == m_touches.end() ? m_pointer : it->position));
}

void Input::TouchBegan(int finger, Vec2 position) {
    if (!m_isMultiTouch && IsButtonHeld()) return;
    m_hasFingers = finger >= 0;
    std::erase(m_endNext, finger); // a second tap within one frame may stay
    std::erase_if(m_touches, [finger](const Touch& touch) { return touch.finger == finger; });
    if (finger == Mouse || !IsButtonHeld()) m_pointer = position; // the first finger's, as long as it stays
    m_touches.push_back({finger, Touch::Phase::Began, position, {0, 0}});
    Begin(finger, position);
}

void Input::TouchMoved(int finger, Vec2 position) {
    if (finger == Mouse || m_touches.size() < 2) m_pointer = position;
    Touch* touch = FindTouch(finger);
    if (!touch || touch->phase >= Touch::Phase::Ended) return;
    touch->change += position - touch->position;
    touch->position = position;
    if (touch->phase != Touch::Phase::Began) touch->phase = Touch::Phase::Moved;
    Move(finger, position);
}

void Input::TouchEnded(int finger, Vec2 position) {
    Touch* touch = FindTouch(finger);
    if (!touch || touch->phase >= Touch::Phase::Ended) return;
    touch->position = position;
    if (touch->phase == Touch::Phase::Began) m_endNext.push_back(finger);
    else touch->phase = Touch::Phase::Ended;
    End(finger, position, true);
}

void Input::Begin(int finger, Vec2 point) {
    const Hit hit = FindTopmost(point);
    if (TextInput* typed = TextInput::GetFocused(); typed && hit.control != typed) typed->Focus(false);
    if (!hit) return;
    Control* control = hit.control;
    // A touch on a list that still slides only stops it.
    if (ScrollView* view = FindScrollView(hit.object); view && glm::length(view->m_velocity) > 150) control = view;
    if (control && (!control->CanBePressed() || IsScrolledAlready(control))) control = nullptr;
    if (finger >= Mouse && HasJustCome(control, point)) control = nullptr;
    m_holds.push_back({finger, hit.object, control, point});
    if (control) control->PointerDown(point);
}

void Input::Move(int finger, Vec2 point) {
    const auto hold = std::ranges::find(m_holds, finger, &Hold::finger);
    if (hold == m_holds.end()) return;
    if (!hold->isDragging) {
        const Vec2 change = point - hold->start;
        if (glm::length(change) < DragStart) return;
        hold->isDragging = true;
        const Ref<Control> dragged = FindDragged(hold->object, change);
        hold->isTaken = dragged != nullptr;
        if (dragged && dragged != hold->control) {
            const Ref<Control> pressed = hold->control, taken = IsScrolledAlready(dragged) ? nullptr : dragged;
            hold->control = taken;
            if (pressed) pressed->PointerUp(point, false);
            if (taken) taken->PointerDown(point); // what it moves starts from here, without a jump
            return;
        }
    }
    if (hold->control) hold->control->PointerMoved(point);
}

void Input::End(int finger, Vec2 point, bool mayClick) {
    const auto it = std::ranges::find(m_holds, finger, &Hold::finger);
    if (it == m_holds.end()) return;
    const Hold hold = *it;
    m_holds.erase(it);
    const Label* label = mayClick && !hold.isDragging && hold.object ? hold.object->Get<Label>() : nullptr;
    const std::string link = label && !label->m_onLink.IsEmpty() ? label->FindLink(point) : "";
    if (!link.empty()) World::Get().Guard(label, "a link", [&] { label->m_onLink.Raise(link); });
    if (!hold.control) return;
    const bool isClick = mayClick && link.empty() && !hold.isTaken && hold.control->CanBePressed() &&
                         FindTopmost(point).control == hold.control;
    m_isDoublePress = false;
    if (isClick && finger >= Mouse && !hold.control->m_onClick.IsEmpty()) {
        Click& last = OfThisRun<Click>();
        m_isDoublePress = last.control == hold.control && last.IsRecent();
        last = {hold.control, point, World::Get().m_realTime};
    }
    hold.control->PointerUp(point, isClick);
}

void Input::Forget(const Control& control) {
    for (Hold& hold : m_holds)
        if (hold.control == &control) hold.control = nullptr;
}

void Input::Wheel(float steps) {
    m_wheel += steps;
    if (ScrollView* view = FindScrollView(FindTopmost(m_pointer).object); view && view->CanBePressed())
        view->Roll(steps);
}

void Input::BindKey(const std::string& key, const std::string& button) {
    const int finger = FirstKeyFinger - static_cast<int>(m_bindings.size());
    m_bindings.try_emplace(key, Binding{finger, {}}).first->second.button = button;
}

std::string Input::FindKey(const std::string& button) const {
    std::string key; // of several the one with the shortest name
    for (const auto& [name, binding] : m_bindings)
        if (binding.button == button && (key.empty() || name.size() < key.size())) key = name;
    return key;
}

void Input::KeyChanged(const std::string& key, bool isDown) {
    m_hasFingers = false;
    const auto held = std::ranges::find(m_keys, key);
    const bool isRepeat = isDown && held != m_keys.end();
    if (isDown && !isRepeat) m_keys.push_back(key);
    if (!isDown && held != m_keys.end()) m_keys.erase(held);

    if (TextInput* typed = TextInput::GetFocused()) {
        if (isDown && key == "Backspace") typed->Erase();
        if (isDown && key == "Return") typed->Submit();
        if (!isDown && key == "Escape") typed->Focus(false);
        if (isDown) return; // letters are no buttons now; a release may still end a hold
    } else if (!isDown && key == "Escape") {
        World::Get().Guard(nullptr, "going back", [this] { m_onBack.Raise(); });
    }

    const auto binding = m_bindings.find(key);
    if (binding == m_bindings.end() || isRepeat) return;
    const int finger = binding->second.finger;
    if (!isDown) {
        const auto hold = std::ranges::find(m_holds, finger, &Hold::finger);
        if (hold != m_holds.end()) End(finger, hold->start, true);
        return;
    }
    PressKey(binding->second);
}

void Input::PressKey(const Binding& binding) {
    for (const std::string& button : SplitText(binding.button, ',')) {
        std::vector<Control*> found = FindControls(Trim(button));
        std::ranges::stable_sort(found, std::ranges::greater{}, &Control::m_isMarked);
        for (Control* control : found)
            if (const auto point = FindReach(*control)) return Begin(binding.finger, *point);
    }
}

float Input::GetAxis(std::string_view name) const {
    const auto isHeld = [this](const char* arrow, const char* letter) {
        return std::ranges::any_of(m_keys, [=](const auto& key) { return key == arrow || key == letter; });
    };
    if (name == "Horizontal") return static_cast<float>(isHeld("Right", "D") - isHeld("Left", "A"));
    if (name == "Vertical") return static_cast<float>(isHeld("Up", "W") - isHeld("Down", "S"));
    return 0;
}

void Input::TextTyped(const std::string& text) {
    if (TextInput* typed = TextInput::GetFocused()) typed->Type(text);
}

void Input::ReleaseAll() {
    while (!m_holds.empty()) End(m_holds.back().finger, m_holds.back().start, false);
    for (Touch& touch : m_touches) touch.phase = Touch::Phase::Cancelled;
    m_endNext.clear();
    m_keys.clear();
}

void Input::PressHeld() {
    const auto isWaiting = [this](int finger) {
        const auto hold = std::ranges::find(m_holds, finger, &Hold::finger);
        if (hold != m_holds.end() && hold->control) return false;
        if (hold != m_holds.end()) m_holds.erase(hold);
        return std::ranges::find(m_endNext, finger) == m_endNext.end();
    };
    for (const Touch& touch : std::vector(m_touches))
        if (touch.phase < Touch::Phase::Ended && isWaiting(touch.finger)) Begin(touch.finger, touch.position);
    for (const std::string& key : std::vector(m_keys))
        if (const auto binding = m_bindings.find(key); binding != m_bindings.end() && isWaiting(binding->second.finger))
            PressKey(binding->second);
}

std::optional<Vec2> Input::FindPlace(const std::string& name) {
    LayOutInterface();
    const std::vector<Control*> found = FindControls(name);
    for (auto control = found.rbegin(); control != found.rend(); ++control) {
        ScrollView* view = FindScrollView((*control)->GetObject().GetParent());
        const Rect* rect = (*control)->GetObject().Get<Rect>();
        if (view && rect && !FindReach(**control)) view->ScrollTo(*rect, 0);
        if (const auto point = FindReach(**control)) return point;
    }
    LogWarning("cannot press " + name + ": " + WhyNot(found));
    return {};
}

bool Input::Press(const std::string& name) {
    const auto point = FindPlace(name);
    if (!point) return false;
    Begin(TestFinger, *point);
    End(TestFinger, *point, true);
    return true;
}

// Releases controls that were hidden or disabled by a parent, as nobody told them.
void Input::ReleaseHidden() {
    for (std::size_t i = m_holds.size(); i-- > 0;)
        if (i < m_holds.size() && m_holds[i].control && !m_holds[i].control->CanBePressed())
            End(m_holds[i].finger, m_holds[i].start, false);
}

void Input::EndFrame() {
    ReleaseHidden();
    m_wheel = 0;
    std::erase_if(m_touches, [](const Touch& touch) { return touch.phase >= Touch::Phase::Ended; });
    for (Touch& touch : m_touches) {
        const bool isOver = std::ranges::find(m_endNext, touch.finger) != m_endNext.end();
        touch.phase = isOver ? Touch::Phase::Ended : Touch::Phase::Stationary;
        touch.change = {0, 0};
    }
    m_endNext.clear();
}

} // namespace engine
