#pragma once
// The older way to play a sound, by its number. Only the two button sounds are still heard.
#include "GAME_SOUND.h"
#include "engine/core/Component.h"

enum class PLAYER_BIKE_TYPE : int;

class MasterAudioHelper : public engine::Component {
public:
    static inline engine::Ref<MasterAudioHelper> Instance;
    void OnCreate() override; // from now on buttons are heard

    static void PlaySound(GAME_SOUND aSound, int volume = 1, bool bFadeBGMusic = false);
    static void PlaySound(PLAYER_BIKE_TYPE, GAME_SOUND, int = 1, bool = false) {}
    static void StopSound(GAME_SOUND) {}
    static void StopSound(PLAYER_BIKE_TYPE, GAME_SOUND) {}
    static void ChangeBGSound(const std::string&) {}
    static void PauseAllPlaylists(bool) {}
    static void PlayHitSound() {}
    static void PlayVoiceOverLap2Start() {}
    static void PlayVoiceOverLap3Start() {}
    static void PlayVoiceOverLap4Start() {}
    static void PlayVoiceOverObstacleHit() {}
    static void PlayVoiceDrift() {}
    static void PlayVoiceOverHitAnnouncement() {}
    static void PlayVoiceOverBoost() {}
};
