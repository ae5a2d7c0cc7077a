/*
 * Mixes one stereo block at a time: bus gains are settled first, cut voices get their last block,
 * each sound adds its layers, and the reverb and the limiter work on the sum. The order matters,
 * because sounds read the bus gains of the same block and the reverb needs what all of them have
 * sent. MoveOn is the clock of a sound, advancing parameters, fades and state whether the sound is
 * mixed, waiting or skipped. Stopped sounds stay in the map until other code erases them or Clear
 * empties it.
 */
#include "Mixer.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float BlockSeconds = static_cast<float>(BlockFrames) / SoundRate;
constexpr float DuckSeconds = 0.15f, HoldSeconds = 0.02f;
constexpr float SpeedOfSound = 343;
constexpr float Width = 0.85f; // how far to one side a sound may go: the other ear still hears it

// The part of a fade that passes in `seconds`.
float Step(float seconds, float whole) { return whole > 0 ? seconds / whole : 1; }

} // namespace

float Sound::Factor(const Table<Curve>& curves) const {
    float factor = 1;
    for (const auto& [name, curve] : curves) {
        std::size_t i = 0;
        for (const auto& parameter : event->parameters) {
            // Values carry no names and are matched to the event's parameters by position, so both
            // lists must keep the same order and length. A curve for a parameter that the event
            // lacks changes nothing.
            if (parameter.first == name) factor *= curve.At(parameters[i].value);
            ++i;
        }
    }
    return factor;
}

Bus& Mixer::GetBus(const std::string& path) {
    const auto [found, isNew] = m_buses.try_emplace(path);
    const std::size_t slash = path.rfind('/');
    const std::size_t root = path.find('/'); // "bus:/"
    // "bus:/A/B" gets the parent "bus:/A", which is made here if need be; "bus:/A" gets none, as
    // its last slash is also its first. The pointers stay valid because a std::map never moves its
    // elements.
    if (isNew && slash != std::string::npos && slash > root) found->second.parent = &GetBus(path.substr(0, slash));
    return found->second;
}

void Mixer::Cut(Sound& sound) {
    // The voices outlive the sound's layers until the next Mix, where a target gain of zero makes
    // them glide down from their last gain.
    for (Sound::Layer& layer : sound.layers) m_cut.push_back(std::move(layer.voice));
    sound.layers.clear();
}

void Mixer::MoveBuses(float seconds) {
    std::map<Bus*, float> ducks;
    for (const auto& [id, sound] : m_sounds)
        if (sound.state != Sound::State::Stopped)
            for (const auto& [path, factor] : sound.event->ducks) {
                // The lowest factor wins; factors do not multiply. Each follows its sound's own
                // fade: a factor of 0.4 at half fade asks for 0.7. GetBus may add a bus here, so
                // this runs before the loop over the buses.
                float& duck = ducks.try_emplace(&GetBus(path), 1.0f).first->second;
                duck = std::min(duck, Lerp(1, factor, sound.fade));
            }
    for (auto& [path, bus] : m_buses) { // a parent's path comes before its children's
        const auto duck = ducks.find(&bus);
        // A whole change from 1 to 0 takes DuckSeconds, so going down to 0.4 takes 0.09 s. Without
        // a request the bus returns to 1 at the same speed.
        bus.duck = MoveToward(bus.duck, duck == ducks.end() ? 1 : duck->second, Step(seconds, DuckSeconds));
        bus.gain = Clamp01(bus.volume) * bus.duck * (bus.parent ? bus.parent->gain : 1);
    }
}

void Mixer::MoveOn(Sound& sound, float seconds) {
    std::size_t i = 0;
    for (const auto& [name, parameter] : sound.event->parameters) {
        Sound::Parameter& p = sound.parameters[i++];
        p.value = parameter.speed > 0 ? MoveToward(p.value, p.target, parameter.speed * seconds) : p.target;
        const float* end = sound.event->endsAt.Find(name);
        // The moving value decides, not the target, so a slow parameter ends the sound only when
        // it arrives. The fade begins in this same step.
        if (end && p.value >= *end) sound.state = Sound::State::FadingOut;
    }
    if (sound.state == Sound::State::FadingOut) {
        // A fadeOut of 0 makes the step 1, which ends the sound at once.
        sound.fade -= Step(seconds, sound.event->fadeOut);
        if (sound.fade <= 0) sound.state = Sound::State::Stopped;
    } else if (sound.state == Sound::State::Playing) {
        sound.fade = std::min(1.0f, sound.fade + Step(seconds, sound.event->fadeIn));
    }
    sound.secondsLeft -= seconds;
    // Finished voices leave `layers`, so this ends sounds that have played out as well as those
    // that never had samples, but not before secondsLeft has run out.
    if (sound.state == Sound::State::Playing && sound.layers.empty() && !sound.event->isLooping &&
        sound.secondsLeft <= 0)
        sound.state = Sound::State::Stopped;
}

Gain Mixer::Place(const Sound& sound) const {
    if (!sound.event->is3D || !sound.hasPlace) return {1, 1};
    // The inverse rotation turns the offset into the ear's own axes, where x is the side.
    // Direction is taken from the ear, but distance from m_nearness.
    const Vec3 way = glm::conjugate(m_ear.rotation) * (sound.position - m_ear.position);
    const float distance = glm::length(sound.position - m_nearness), near = sound.event->nearDistance,
                far = sound.event->farDistance;
    // After this return the formula below is reached only with near < distance < far, so it never
    // divides by zero. With 6 and 90, a distance of 30 gives 0.2 * 60 / 84, about 0.14.
    if (distance >= far) return {0, 0};
    // As in the open (half as loud at twice the distance), and nothing left at the far end.
    const float loudness = distance <= near ? 1 : near / distance * (far - distance) / (far - near);
    // Closer than `near` the divisor stays at `near`, so a sound drifts to the centre as it
    // reaches the ear instead of jumping from side to side.
    const float side = way.x / std::max(glm::length(way), near) * Width;
    // In the centre cosine and sine are both 0.707, which the factor below brings back to 1. Their
    // squares always add up to the same, so moving sideways does not change the power.
    const float angle = (side + 1) * 0.785398f;
    return Gain{std::cos(angle), std::sin(angle)} * (1.41421f * loudness);
}

float Mixer::Doppler(const Sound& sound) const {
    if (!sound.event->is3D || !sound.hasPlace) return 1;
    const Vec3 way = Normalise(m_ear.position - sound.position);
    const float amount = sound.Factor(sound.event->dopplerBy);
    // The limit of 100 keeps the divisor at 243 or more. A sound coming closer at 34.3 with an
    // amount of 1 is raised by 343 / 308.7, about 1.11.
    const auto toward = [&](Vec3 velocity) { return std::clamp(glm::dot(velocity, way) * amount, -100.0f, 100.0f); };
    return (SpeedOfSound - toward(m_earVelocity)) / (SpeedOfSound - toward(sound.velocity));
}

void Mixer::MixSound(Sound& sound, Block& stereo) {
    // A pause and its end are short fades; a held sound keeps its place.
    const bool isHeld = sound.isPaused || m_isPaused;
    // Returning before MoveOn makes time stand still for a held sound: parameters, fades and
    // voices go on later from where they were.
    if (isHeld && sound.hold >= 1) return;
    sound.hold = Clamp01(sound.hold + (isHeld ? 1 : -1) * BlockSeconds / HoldSeconds);
    MoveOn(sound, BlockSeconds);

    const SoundEvent& event = *sound.event;
    // MoveOn can leave the fade below zero. Muting only sets the gain to 0, so the sound moves on
    // and is at the right place when it is heard again.
    const float fade = std::max(0.0f, sound.fade) * (1 - sound.hold) * (m_isMuted ? 0 : 1);
    const Gain gain =
        Place(sound) * (event.volume * sound.volume * sound.Factor(event.volumeBy) * fade * sound.bus->gain);
    const float pitch = event.pitch * sound.pitch * sound.Factor(event.pitchBy) * Doppler(sound);
    // Mixed on its own first, because the reverb gets a share of this sound alone.
    Block block{};
    std::erase_if(sound.layers, [&](Sound::Layer& playing) {
        const SoundLayer& layer = *playing.layer;
        const float factor = layer.volume * sound.Factor(layer.volumeBy);
        return !playing.voice->Mix(block, pitch * layer.pitch * sound.Factor(layer.pitchBy), gain * factor);
    });
    for (std::size_t i = 0; i < stereo.size(); ++i) {
        stereo[i] += block[i];
        m_sent[i] += block[i] * event.reverb;
    }
    // When MoveOn has ended the fade, the target gain was 0 and the voices have just glided to
    // silence, so they can go without a click.
    if (sound.state == Sound::State::Stopped) sound.layers.clear();
}

void Mixer::Mix(Block& stereo) {
    stereo.fill(0);
    m_sent.fill(0);
    MoveBuses(BlockSeconds);
    for (const auto& voice : m_cut) voice->Mix(stereo, 1, {0, 0});
    m_cut.clear();
    for (auto& [id, sound] : m_sounds) {
        if (sound.state == Sound::State::Waiting) MoveOn(sound, BlockSeconds);
        else if (sound.state != Sound::State::Stopped) MixSound(sound, stereo);
    }
    m_reverb.Mix(m_sent, stereo);
    m_limiter.Process(stereo);
}

void Mixer::Clear() {
    m_sounds.clear();
    m_cut.clear();
    // The buses themselves stay, and with them their volumes and the parent pointers between them.
    for (auto& [path, bus] : m_buses) bus.duck = 1;
    m_reverb = {};
    m_limiter = {};
}

void Mixer::Skip(Sound& sound, float seconds) const {
    if (sound.state != Sound::State::Stopped && !sound.isPaused && !m_isPaused) MoveOn(sound, seconds);
}

} // namespace engine
