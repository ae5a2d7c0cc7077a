#include "Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>

namespace engine {

struct Animator::Running {
    struct Node {
        Ref<Object> object;
        Pose rest; // before any clip moved it
        Pose from; // at the start of the present blend
        const Clip::Track* track = nullptr;
    };
    std::map<std::string, Node> nodes;        // all that a clip has ever moved
    const Controller::State* state = nullptr; // null after a reset, until the next frame
    ClipRef clip;
    double cycles = 0, called = -1; // the clip's calls up to `called` were made
    float blendSeconds = 0, blendLeft = 0;
    std::vector<std::shared_ptr<StateBehaviour>> entered;
    std::map<const Controller::State*, std::vector<std::shared_ptr<StateBehaviour>>> behaviours;
    // Counts changes of state: callbacks may play, rebind or replace the controller.
    unsigned change = 0;
};

namespace {

Pose Blend(const Pose& from, const Pose& to, float factor) {
    return {Lerp(from.position, to.position, factor), LerpRotation(from.rotation, to.rotation, factor),
            Lerp(from.scale, to.scale, factor)};
}

// Just before its end, a state must not be told as over: whoever cuts it short then would seem to end it.
float RoundDown(double cycles) {
    const auto nearest = static_cast<float>(cycles);
    return nearest > cycles ? std::nextafter(nearest, 0.0f) : nearest;
}

double Length(const ClipRef& clip) { return clip ? std::max(clip->seconds, 0.001f) : 1; }

const Controller::State* FindState(const Controller& controller, const std::string& name) {
    const auto state = std::ranges::find(controller.states, name, &Controller::State::name);
    if (state != controller.states.end()) return &*state;
    LogOnce("No animation state is called " + name);
    return nullptr;
}

bool IsTriggered(const Controller::Transition& transition) {
    return std::ranges::any_of(transition.conditions,
                               [](const auto& one) { return one.is == Controller::Condition::Is::Triggered; });
}

} // namespace

Pose SamplePoses(const std::vector<float>& times, const std::vector<Pose>& poses, float time) {
    const auto next = static_cast<std::size_t>(std::ranges::upper_bound(times, time) - times.begin());
    if (next == 0) return poses.front();
    if (next >= std::min(times.size(), poses.size())) return poses.back();
    return Blend(poses[next - 1], poses[next], MapRange(time, times[next - 1], times[next], 0, 1));
}

Animator::Running& Animator::GetRunning() {
    if (!m_running) m_running = std::make_shared<Running>();
    return *m_running;
}

void Animator::SetController(ControllerRef controller) {
    Running& running = GetRunning();
    ++running.change;
    running.state = nullptr;
    running.entered.clear();
    running.behaviours.clear();
    m_controller = std::move(controller);
}

void Animator::SetBool(const std::string& name, bool value) { m_values[name] = value; }
bool Animator::GetBool(const std::string& name) const { return GetFloat(name) != 0; }
void Animator::SetFloat(const std::string& name, float value) { m_values[name] = value; }
float Animator::GetFloat(const std::string& name) const {
    const auto value = m_values.find(name);
    return value == m_values.end() ? 0 : value->second;
}
void Animator::SetTrigger(const std::string& name) { m_triggers.insert(name); }
void Animator::ResetTrigger(const std::string& name) { m_triggers.erase(name); }

void Animator::Rebind() {
    Running& running = GetRunning();
    ++running.change;
    running.state = nullptr;
    running.entered.clear();
    m_triggers.clear();
    for (auto& [path, node] : running.nodes)
        if (node.object) node.object->m_local = node.rest;
}

void Animator::ReplaceClip(const std::string& slot, ClipRef clip) {
    if (clip) m_replaced[slot] = std::move(clip);
    else m_replaced.erase(slot);
    if (GetRunning().state && GetRunning().state->slot == slot) BindClip();
}

void Animator::OnDisable() {
    Animated::OnDisable();
    if (!GetObject().IsActive()) Rebind();
}

StateInfo Animator::GetState() const {
    if (!m_controller) return {};
    const Controller::State* state =
        m_running->state ? m_running->state : FindState(*m_controller, m_controller->first);
    if (!state) return {};
    const bool isRunning = m_running->state;
    return {state->name, state->tag, 0, isRunning ? RoundDown(m_running->cycles) : 0,
            isRunning && m_running->clip && m_running->clip->isLooping};
}

void Animator::Play(const std::string& name, float blend) {
    if (!m_controller) return;
    const std::shared_ptr<Running> running = m_running;
    const Controller::State* next = FindState(*m_controller, name);
    if (!next) return;
    const StateInfo old = GetState();
    const unsigned change = ++running->change;
    for (const auto& behaviour : std::exchange(running->entered, {}))
        GetWorld().Guard(this, "OnStateExit", [&] { behaviour->OnStateExit(*this, old); });
    if (running->change == change) Enter(*next, blend); // else an OnStateExit has rebound or played something else
}

void Animator::Enter(const Controller::State& state, float blend) {
    Running& running = *m_running;
    running.state = &state;
    running.cycles = 0;
    running.called = -1;
    running.blendSeconds = running.blendLeft = blend;
    for (auto& [path, node] : running.nodes)
        if (node.object) node.from = node.object->m_local;
    BindClip();

    auto& behaviours = running.behaviours[&state];
    if (behaviours.empty())
        for (const auto& make : state.behaviours) behaviours.push_back(make());
    const StateInfo info = GetState();
    const unsigned change = running.change;
    for (const auto& behaviour : std::vector(behaviours)) {
        if (running.change != change) return;
        running.entered.push_back(behaviour);
        GetWorld().Guard(this, "OnStateEnter", [&] { behaviour->OnStateEnter(*this, info); });
    }
}

void Animator::BindClip() {
    Running& running = *m_running;
    const std::string& slot = running.state->slot;
    const auto replaced = m_replaced.find(slot);
    const auto own = m_controller->clips.find(slot);
    running.clip = replaced != m_replaced.end()       ? replaced->second
                   : own != m_controller->clips.end() ? own->second
                                                      : nullptr;
    for (auto& [path, node] : running.nodes) node.track = nullptr;
    if (!running.clip) return;
    for (const Clip::Track& track : running.clip->tracks) {
        if (track.poses.empty()) continue;
        Running::Node& node = running.nodes[track.node];
        node.track = &track;
        if (node.object) continue;
        node.object = track.node == "." ? &GetObject() : GetObject().Find(track.node);
        if (node.object) node.rest = node.from = node.object->m_local;
    }
}

void Animator::MakeCalls() {
    const ClipRef clip = m_running->clip;
    const double to = m_running->cycles, from = std::exchange(m_running->called, to);
    if (!clip) return;
    // At the same moment, a cycle's end comes before the next one's start.
    std::vector<std::tuple<double, double, std::string>> due;
    for (const Clip::Call& call : clip->calls) {
        const double at = call.time / Length(clip);
        for (double cycle = std::max(0.0, std::floor(from - at) + 1);
             cycle + at <= to && (clip->isLooping || cycle == 0); ++cycle)
            due.emplace_back(cycle + at, cycle, call.method);
    }
    std::ranges::stable_sort(due, {}, [](const auto& one) { return std::pair(std::get<0>(one), std::get<1>(one)); });
    const unsigned change = m_running->change;
    for (const auto& [at, cycle, method] : due) {
        if (m_running->change != change || !GetObject().IsActive()) return;
        Call(GetObject(), method);
    }
}

void Animator::Advance(float seconds) {
    if (!m_controller) return;
    const std::shared_ptr<Running> running = m_running; // callbacks may destroy or change everything
    const ControllerRef controller = m_controller;
    const unsigned change = running->change;
    if (running->state) Proceed(seconds);
    else if (const auto* first = FindState(*controller, controller->first)) Enter(*first, 0);
    if (m_controller == controller && running->state && IsEnabled() && GetObject().IsActive())
        WritePose(running->change == change ? seconds : 0);
}

void Animator::Proceed(float seconds) {
    Running& running = *m_running;
    running.cycles += seconds * GetSpeed() / Length(running.clip);

    const unsigned change = running.change;
    MakeCalls();
    for (const auto& behaviour : std::vector(running.entered)) {
        if (running.change != change || !GetObject().IsActive()) return;
        GetWorld().Guard(this, "OnStateUpdate", [&] { behaviour->OnStateUpdate(*this, GetState()); });
    }
    if (running.change == change && !TakeTransition(m_controller->fromAny, true))
        TakeTransition(running.state->transitions, false);
}

float Animator::GetSpeed() const {
    const auto speed = m_values.find("animSpeed");
    return m_running->state->speed * (speed == m_values.end() ? 1 : speed->second);
}

// Seconds since the state has passed `part`, in cycles.
float Animator::SecondsAfter(float part) const {
    const float speed = GetSpeed();
    return speed > 0 ? static_cast<float>((m_running->cycles - part) * Length(m_running->clip)) / speed : 0;
}

bool Animator::TakeTransition(const std::vector<Controller::Transition>& transitions, bool isFromAny) {
    const Running& running = *m_running;
    for (const Controller::Transition& transition : transitions) {
        if (running.cycles < transition.exitTime) continue;
        // A flag that stays set would start the same state over and over.
        if (isFromAny && transition.to == running.state->name && !IsTriggered(transition)) continue;
        if (!std::ranges::all_of(transition.conditions, [this](const auto& one) { return IsMet(one); })) continue;
        for (const auto& condition : transition.conditions)
            if (condition.is == Controller::Condition::Is::Triggered) ResetTrigger(condition.parameter);
        const float after = isFromAny || transition.exitTime < 0 ? 0 : SecondsAfter(transition.exitTime);
        const unsigned change = running.change;
        Play(transition.to, transition.blend);
        // Carries excess time over, or each state would last to the end of a frame.
        if (running.change == change + 1) GetRunning().cycles = after * GetSpeed() / Length(running.clip);
        return true;
    }
    return false;
}

bool Animator::IsMet(const Controller::Condition& condition) const {
    using Is = Controller::Condition::Is;
    switch (condition.is) {
    case Is::True: return GetBool(condition.parameter);
    case Is::False: return !GetBool(condition.parameter);
    case Is::Above: return GetFloat(condition.parameter) > condition.value;
    case Is::Below: return GetFloat(condition.parameter) < condition.value;
    case Is::Triggered: return m_triggers.contains(condition.parameter);
    }
    return false;
}

// Nodes that the present clip does not move go back to where they rest.
void Animator::WritePose(float seconds) {
    Running& running = *m_running;
    running.blendLeft = std::max(0.0f, running.blendLeft - seconds);
    const float blended = running.blendSeconds > 0 ? 1 - running.blendLeft / running.blendSeconds : 1;
    const bool isLooping = running.clip && running.clip->isLooping;
    const double cycle = isLooping ? running.cycles - std::floor(running.cycles) : std::min(running.cycles, 1.0);
    const auto time = static_cast<float>(cycle * Length(running.clip));
    for (auto& [path, node] : running.nodes) {
        if (!node.object) continue;
        const Pose pose = node.track ? SamplePoses(node.track->times, node.track->poses, time) : node.rest;
        node.object->m_local = blended < 1 ? Blend(node.from, pose, blended) : pose;
    }
}

} // namespace engine
