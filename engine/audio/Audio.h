#pragma once
// Sound output. Sounds are played as events, found by path ("event:/UI/ButtonTap"), on buses; their
// instances are numbers that may be stale: then every call is harmless.
#include "Sound.h"

#include <functional>
#include <memory>

namespace engine {

class Object;
using SoundInstance = std::uint64_t; // 0 is none

class Audio {
public:
    static Audio& Get();
    // Without a device it goes on silently. `isSilent` costs nothing: headless runs.
    void Open(bool isSilent);
    void OpenInMemory(); // only Render is heard: tests and measurements
    void Close();
    void Update(float seconds); // once a frame, after drawing
    bool IsSilent() const;

    // Makes or reads samples by name, on other threads, when a bank or an event needs them.
    void SetSampleSource(std::function<SoundSamples(const std::string& name)> source);
    void MakeAhead(const std::string& bank); // after all that is needed, for a source that keeps what it has made
    void AddSamples(const std::string& name, SoundSamples samples);
    void AddScore(const std::string& name, Score score);
    void AddEvent(const std::string& path, SoundEvent event);
    bool HasEvent(const std::string& path) const;

    SoundInstance Create(const std::string& path); // 0 for an empty path, and for an unknown one, which is logged
    void Start(SoundInstance sound);               // one that plays starts anew
    void Stop(SoundInstance sound, bool fadesOut = true);
    // Ends by itself when it has sounded out; until then it takes parameters and Stop.
    void Release(SoundInstance sound);
    void SetPaused(SoundInstance sound, bool isPaused);
    void SetParameter(SoundInstance sound, const std::string& name, float value, bool isAtOnce = false);
    float GetParameter(SoundInstance sound, const std::string& name) const; // where it moves to
    void SetVolume(SoundInstance sound, float volume);
    void SetPosition(SoundInstance sound, Vec3 position);
    // Follows the object until that dies; what moves on its own shifts the pitch as it passes.
    void Attach(SoundInstance sound, const Object* object, bool hasDoppler = false);
    void Detach(SoundInstance sound);          // stays where it is
    bool IsPlaying(SoundInstance sound) const; // also while it fades out
    bool IsValid(SoundInstance sound) const;
    bool IsLooping(SoundInstance sound) const; // its event has no end of its own
    // Create, attach, start, release.
    SoundInstance PlayOneShot(const std::string& path, const Object* at = nullptr, bool hasDoppler = false);

    // Volumes multiply down the path: "bus:/A" also lowers "bus:/A/B".
    void SetBusVolume(const std::string& bus, float volume);
    float GetBusVolume(const std::string& bus) const;
    void PauseAll(bool isPaused);
    void MuteAll(bool isMuted);

    // Counted by name. False for a bank that no event belongs to.
    bool LoadBank(const std::string& bank, bool withSamples = true);
    void UnloadBank(const std::string& bank);
    int GetBankCount(const std::string& bank) const;
    bool IsLoading() const;
    bool IsMaking() const; // any sounds, also ahead: a first start keeps the processor busy with them
    void WaitForBanks(double mostSeconds = 60); // what comes later joins in when it is ready

    void SetListener(const Pose& pose, Vec3 velocity); // the main camera's, once a frame
    // Listens at this object instead as long as it lives, and measures distances from the other one if given.
    void ListenAt(const Object* ear, const Object* nearness = nullptr);
    // The next part of the mix, left and right by turns.
    std::vector<float> Render(double seconds);

private:
    Audio();
    ~Audio();
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

} // namespace engine
