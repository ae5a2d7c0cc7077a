#pragma once
// Everything that sounds, mixed to stereo block by block. Not safe to use from two threads: Audio sees to that.
#include "Limiter.h"
#include "Reverb.h"
#include "Voice.h"

#include <map>

namespace engine {

struct Bus {
    Bus* parent = nullptr;
    float volume = 1;
    float duck = 1; // moves to the lowest that sounds ask for: SoundEvent::ducks
    float gain = 1; // with all parents' volumes
};

// One instance of an event.
struct Sound {
    enum class State { Stopped, Waiting, Playing, FadingOut }; // Waiting for samples that are still being made
    struct Parameter {
        float value, target;
    };
    struct Layer {
        std::unique_ptr<Voice> voice;
        const SoundLayer* layer;
    };

    std::shared_ptr<const SoundEvent> event;
    Bus* bus = nullptr;
    State state = State::Stopped;
    bool isReleased = false, isPaused = false;
    std::vector<Parameter> parameters; // as the event lists them
    std::vector<Layer> layers;
    double secondsLeft = 0;                          // of playing without samples
    float volume = 1, pitch = 1, fade = 1, hold = 0; // hold: 1 = paused
    bool hasPlace = false;
    Vec3 position{0}, velocity{0};

    float Factor(const Table<Curve>& curves) const;
    bool IsOver() const { return state == State::Stopped && isReleased; }
};

class Mixer {
public:
    Bus& GetBus(const std::string& path);
    // Fades the voices out over one block, without a click.
    void Cut(Sound& sound);
    void Mix(Block& stereo);
    void Clear(); // of sounds, their echo and what they turned down
    // Lets time pass without making sound.
    void Skip(Sound& sound, float seconds) const;

    std::map<std::uint64_t, Sound> m_sounds;
    Pose m_ear;
    Vec3 m_earVelocity{0};
    Vec3 m_nearness{0}; // where distances are measured from
    bool m_isPaused = false, m_isMuted = false;

private:
    void MoveBuses(float seconds);
    static void MoveOn(Sound& sound, float seconds);
    void MixSound(Sound& sound, Block& block);
    Gain Place(const Sound& sound) const;
    float Doppler(const Sound& sound) const;

    std::map<std::string, Bus> m_buses;
    std::vector<std::unique_ptr<Voice>> m_cut;
    Block m_sent{};
    Reverb m_reverb;
    Limiter m_limiter;
};

} // namespace engine
