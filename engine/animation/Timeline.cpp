#include "Timeline.h"

#include "engine/audio/Audio.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"

#include <cmath>

namespace engine {

namespace {

// The last key after `from` and up to `to`.
template <class Value>
const Value* FindLast(const std::vector<std::pair<float, Value>>& keys, float from, float to) {
    const Value* last = nullptr;
    for (const auto& [time, value] : keys)
        if (time > from && time <= to) last = &value;
    return last;
}

} // namespace

void Timeline::Play() {
    if (m_time >= m_duration) SetTime(0);
    m_isPlaying = true;
}

void Timeline::Stop() {
    m_isPlaying = false;
    for (const std::uint64_t sound : std::exchange(m_sounds, {})) Audio::Get().Stop(sound);
    if (m_brain) m_brain->Override(nullptr);
    m_brain = nullptr;
}

void Timeline::SetTime(float seconds) {
    m_time = seconds;
    m_applied = std::nextafter(seconds, -1.0f); // keys at this very time are still to come
}

void Timeline::Evaluate() { Apply(-1, m_time, false); }

void Timeline::Bind(const std::string& stream, Object* object) { m_bindings[stream] = object; }
Object* Timeline::GetBinding(const std::string& stream) const {
    const auto binding = m_bindings.find(stream);
    return binding == m_bindings.end() ? nullptr : binding->second.Get();
}

void Timeline::OnEnable() {
    Animated::OnEnable();
    if (!m_playsOnEnable) return;
    SetTime(0);
    Play();
}
void Timeline::OnDisable() {
    Animated::OnDisable();
    Stop();
}

void Timeline::Advance(float seconds) {
    if (!m_isPlaying) return;
    const float from = m_applied, to = m_time + seconds;
    if (to < m_duration) {
        m_time = m_applied = to;
        return Apply(from, to, true);
    }
    if (m_wrap == Wrap::Loop) {
        m_time = m_applied = m_duration > 0 ? std::fmod(to, m_duration) : 0;
        Apply(from, m_duration, true);
        if (m_isPlaying) Apply(-1, m_time, true);
        return;
    }
    m_time = m_applied = m_duration;
    m_isPlaying = false;
    Apply(from, m_duration, true);
    if (m_wrap == Wrap::Once) Stop();
    m_onEnd.Raise();
}

Object* Timeline::FindOutput(const std::string& stream) const {
    if (Object* bound = GetBinding(stream)) return bound;
    if (stream == "camera") return Camera::Main() ? &Camera::Main()->GetObject() : nullptr;
    return stream.empty() ? &GetObject() : GetObject().Find(stream);
}

void Timeline::Apply(float from, float to, bool isPlaying) {
    std::vector<std::pair<Ref<Object>, std::string>> signals; // called last: they may change the timeline itself
    for (const Track& track : m_tracks) {
        Object* object = FindOutput(track.stream);
        if (!object) continue;
        ApplyTrack(track, *object, from, to);
        if (!isPlaying) continue;
        for (const auto& [time, event] : track.sounds)
            if (time > from && time <= to) m_sounds.push_back(Audio::Get().PlayOneShot(event, object));
        for (const auto& [time, method] : track.signals)
            if (time > from && time <= to) signals.emplace_back(object, method);
    }
    for (const auto& [object, method] : signals)
        if (object) Call(*object, method);
}

void Timeline::ApplyTrack(const Track& track, Object& object, float from, float to) {
    if (!track.poses.empty()) object.m_local = SamplePoses(track.times, track.poses, to);
    if (const bool* isOn = FindLast(track.switches, from, to)) object.SetActive(*isOn);
    if (const std::string* state = FindLast(track.animations, from, to))
        if (auto* animator = object.Get<Animator>()) animator->Play(*state);
    if (const std::string* camera = FindLast(track.cameras, from, to)) ChooseCamera(object, *camera);
}

// An empty name gives the camera back before the timeline ends.
void Timeline::ChooseCamera(Object& output, const std::string& name) {
    m_brain = output.Get<CameraBrain>();
    if (!m_brain) return;
    const Object* chosen = GetObject().Find(name);
    m_brain->Override(chosen ? chosen->Get<VirtualCamera>() : nullptr);
}

} // namespace engine
