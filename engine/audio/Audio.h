#pragma once
// Sound output. Sounds are played as events, found by path ("event:/UI/ButtonTap"), on buses; their
// instances are numbers that may be stale: then every call is harmless.
#include "engine/core/Maths.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine {

class Object;
using SoundInstance = std::uint64_t; // 0 is none

struct SoundSamples { // one channel, or two interleaved
    int rate = 44100, channels = 1;
    std::vector<float> samples;
    std::size_t loopStart = 0; // in frames
};

// How an event sounds. A parameter's curves scale volume and pitch by its value.
struct SoundRecipe {
    std::vector<std::string> samples; // names given to AddSamples; one is chosen by chance
    std::string bus = "bus:/SFX_Master";
    bool isLooping = false;
    bool is3D = false;
    float volume = 1, pitch = 1, pitchSpread = 0;
    float nearDistance = 5, farDistance = 60;
    float fadeIn = 0, fadeOut = 0.05f;
    // Layers of one sample each, heard together; with parameters they make engines and adaptive music.
    struct Layer {
        std::string samples;
        std::map<std::string, Curve> volume, pitch; // by parameter
    };
    std::vector<Layer> layers;
    std::map<std::string, float> parameters; // with their values at the start
    std::map<std::string, float> ducks;      // for a snapshot: bus -> factor while it runs
};

class Audio {
public:
    static Audio& Get();
    // Without a device it goes on silently. `isSilent` costs nothing: headless runs.
    void Open(bool isSilent);
    void Close();
    void Update(float seconds); // once a frame

    void AddSamples(const std::string& name, SoundSamples samples);
    void AddEvent(const std::string& path, SoundRecipe recipe);
    bool HasEvent(const std::string& path) const;

    SoundInstance Create(const std::string& path); // 0 for an unknown path, logged once
    void Start(SoundInstance sound);
    void Stop(SoundInstance sound, bool fadesOut = true);
    // The instance ends by itself when it has sounded out; it still takes parameters and stop until then.
    void Release(SoundInstance sound);
    void SetPaused(SoundInstance sound, bool isPaused);
    void SetParameter(SoundInstance sound, const std::string& name, float value);
    float GetParameter(SoundInstance sound, const std::string& name) const;
    void SetVolume(SoundInstance sound, float volume);
    void Attach(SoundInstance sound, Object* object); // follows it
    void SetPosition(SoundInstance sound, Vec3 position);
    bool IsPlaying(SoundInstance sound) const;
    bool IsValid(SoundInstance sound) const;
    // Create, attach, start, release.
    SoundInstance PlayOneShot(const std::string& path, Object* at = nullptr);

    void SetBusVolume(const std::string& bus, float volume);
    float GetBusVolume(const std::string& bus) const;
    void StopBus(const std::string& bus);
    void SetBusPaused(const std::string& bus, bool isPaused);

    // Banks group events: those of an unloaded bank are not found. An event without one always is.
    void DefineBank(const std::string& bank, std::vector<std::string> events);
    void LoadBank(const std::string& bank);
    void UnloadBank(const std::string& bank);
    bool IsBankLoaded(const std::string& bank) const;

    void SetListener(const Pose& pose, Vec3 velocity);
    // Mixes the next frames of stereo sound into memory, for tests and measurements.
    std::vector<float> Render(double seconds);
};

} // namespace engine
