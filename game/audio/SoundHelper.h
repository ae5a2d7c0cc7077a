#pragma once
// Plays the game's sounds: short ones, three slots of music, the pause snapshot and one voice at a time.
#include "ObjectPool.h"

#include <array>

enum class BGMusicType { MenuBgMusic, GameBgMusic, CrowdBgMusic, Total };

class SoundHelper {
public:
    void Init() { m_AudioPool.Init(); }
    void Destroy();
    void Update() { m_AudioPool.Update(); }

    // At the transform when one is given, with the body's Doppler shift when there is one.
    engine::SoundInstance PlayOneShotSFX(const std::string& stringid, const engine::Object* trans = nullptr,
                                         const engine::Body* rigidbody = nullptr);

    void PlayBgSFX(BGMusicType musicType, const std::string& id); // the slot's earlier music fades out
    void StopBgSFX(BGMusicType musicType);
    void SetBgMusicLogic(BGMusicType musicType, const std::string& key, float value);
    bool IsBgMusicPlaying(BGMusicType musicType) const; // also while it fades out

    void PlayGamePauseSnapshot(const std::string& id);
    void StopGamePauseSnapshot();

    // An unforced line is dropped while another one is heard; a forced one cuts it off.
    bool PlayVoiceOver(const std::string& strId, bool force);
    void StopVoiceOver(); // the line plays to its end

private:
    engine::SoundInstance& Slot(BGMusicType musicType) { return m_BgSFX.at(static_cast<std::size_t>(musicType)); }

    std::array<engine::SoundInstance, static_cast<std::size_t>(BGMusicType::Total)> m_BgSFX{};
    engine::SoundInstance m_GamePauseSnap = 0, m_VoiceOver = 0;
    ObjectPool m_AudioPool;
};
