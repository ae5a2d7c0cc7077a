#pragma once
// Sound output. Sounds are played as events, found by path ("event:/UI/ButtonTap"), on buses. Calls with the number of
// an instance that has ended do nothing.
#include "Sound.h"

#include <functional>
#include <memory>

namespace engine {

class Object;
using SoundInstance = std::uint64_t; // 0 is none

class Audio {
public:
    static Audio& Get();
    // Without a device the game goes on silently. `isSilent` looks for none: headless runs.
    void Open(bool isSilent);
    void OpenInMemory(); // without a device, for Render: tests and measurements
    void Close();
    void Update(float seconds); // once a frame, after drawing
    bool IsSilent() const;

    // Makes or reads samples by name, on other threads, when a bank or an event needs them.
    void SetSampleSource(std::function<SoundSamples(const std::string& name)> source);
    void MakeAhead(const std::string& bank); // low priority; for a source that caches its samples
    void AddSamples(const std::string& name, SoundSamples samples);
    void AddScore(const std::string& name, Score score);
    void AddEvent(const std::string& path, SoundEvent event);
    bool HasEvent(const std::string& path) const;

    SoundInstance Create(const std::string& path); // 0 for an empty path, and for an unknown one, which is logged
    // Restarts one that is playing. Of a short sound without a place, only one a frame is heard.
    void Start(SoundInstance sound);
    void Stop(SoundInstance sound, bool fadesOut = true);
    // Frees the instance once it has ended; until then parameters and Stop still work.
    void Release(SoundInstance sound);
    void SetPaused(SoundInstance sound, bool isPaused);
    void SetParameter(SoundInstance sound, const std::string& name, float value, bool isAtOnce = false);
    float GetParameter(SoundInstance sound, const std::string& name) const; // the value it is moving to
    void SetVolume(SoundInstance sound, float volume);
    void SetPosition(SoundInstance sound, Vec3 position);
    // Follows the object until that dies. `hasDoppler` shifts the pitch as the object passes.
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

    // Each load needs an UnloadBank. False for a bank without events.
    bool LoadBank(const std::string& bank, bool withSamples = true);
    void UnloadBank(const std::string& bank);
    int GetBankCount(const std::string& bank) const;
    bool IsLoading() const;
    bool IsMaking() const;                      // also ahead of need, which keeps the processor busy at a first start
    void WaitForBanks(double mostSeconds = 60); // later samples join in when they are ready

    void SetListener(const Pose& pose, Vec3 velocity); // the main camera's, once a frame
    // Listens at `ear` instead as long as it lives; distances are measured from `nearness` if given.
    void ListenAt(const Object* ear, const Object* nearness = nullptr);
    // The next part of the mix, as interleaved stereo.
    std::vector<float> Render(double seconds);

private:
    Audio();
    ~Audio();
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

} // namespace engine
