#pragma once
// The game's sound: its volumes, its catalogues of events and what plays them. One object for the whole run.
//     SoundController::pInstance()->m_SoundHelper.PlayOneShotSFX(path);
#include "AudioSnapshots.h"
#include "CommonAudioEvents.h"
#include "CustomSoundBankLoader.h"
#include "GameModeAudioEvents.h"
#include "SoundHelper.h"
#include "UIAudioEvents.h"
#include "engine/core/Component.h"

class SoundController : public engine::Component {
public:
    // The first caller creates it when no scene has one.
    static engine::Ref<SoundController> pInstance();

    SoundHelper m_SoundHelper;
    CustomSoundBankLoader m_customBankLoader;
    CommonAudioEvents m_commonAudioEvents;
    UIAudioEvents m_uiAudioEvents;
    AudioSnapshots m_audioSnapshots;
    std::vector<GameModeAudioEvents> m_gameModeAudioEvents;

    // Not clamped; stored for the next start.
    float pSFXVolume() const;
    float pMusicVolume() const;
    float pCommentaryVolume() const;
    void pSFXVolume(float volume);
    void pMusicVolume(float volume);
    void pCommentaryVolume(float volume);

    void PlayMenuMusic(); // goes on when it plays already
    void SetPauseAll(bool isPauseAll);
    void SetMuteAll(bool isMuteAll);
    // The main camera listens. Distances can be measured from something else, or another object can listen.
    void SetAttenuationObject(const engine::Object* attenuationObject);
    void SwitchListener(const engine::Object* to) { engine::Audio::Get().ListenAt(to); }
    const GameModeAudioEvents& GetGameModeAudioEvent(RACE_MODE aRaceMode) const; // the first one's for an unknown mode

    static engine::SoundInstance CreateEventInstance(const std::string& eventName);
    static engine::SoundInstance PlayOneShot(const std::string& id, const engine::Object* trans = nullptr,
                                             const engine::Body* rigidBody = nullptr);
    // True when it plays now. With `force` one that played already starts again, otherwise it just goes on.
    static bool Play(engine::SoundInstance eventInstance, const engine::Object* trans, const engine::Body* rigidBody,
                     bool force);
    static bool IsPlaying(engine::SoundInstance eventInstance);
    static bool Stop(engine::SoundInstance eventInstance, bool allowFadeout);
    static void DestroyEventInstance(engine::SoundInstance eventInstance); // plays to its end first

    void OnCreate() override;
    void OnFrame() override { m_SoundHelper.Update(); }
    void OnPause(bool isPaused) override { SetPauseAll(isPaused); } // the window is minimised
    void OnDestroy() override;

private:
    static inline engine::Ref<SoundController> m_Instance;
    bool m_Initialized = false;
};
