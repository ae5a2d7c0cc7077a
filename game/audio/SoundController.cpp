#include "SoundController.h"

#include "ReadSoundFile.h"
#include "SoundLibrary.h"
#include "SuperstarLines.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/storage/Preferences.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SoundController)

namespace {

struct BusVolume {
    const char *bus, *preference;
};
constexpr BusVolume Effects{"bus:/SFX_Master", "Sonel_SFXVolume"};
constexpr BusVolume Music{"bus:/Music_Master", "Sonel_MusicVolume"};
constexpr BusVolume Commentary{"bus:/SFX_Master/Commentary_Master", "Sonel_CommentaryVolume"};

void SetVolume(const BusVolume& volume, float value) {
    Audio::Get().SetBusVolume(volume.bus, value);
    Preferences::Get().SetFloat(volume.preference, value);
}

} // namespace

Ref<SoundController> SoundController::pInstance() {
    if (!m_Instance) m_Instance = World::Get().FindFirst<SoundController>();
    if (!m_Instance) m_Instance = &World::Get().NewObject("SoundController").Add<SoundController>();
    return m_Instance;
}

void SoundController::OnCreate() {
    if (!ClaimInstance(m_Instance)) return;
    SoundLibrary::Get().Register();
    Audio::Get().LoadBank("Master");
    for (const BusVolume& volume : {Effects, Music, Commentary})
        SetVolume(volume, Preferences::Get().GetFloat(volume.preference, Audio::Get().GetBusVolume(volume.bus)));
    m_SoundHelper.Init();
    m_customBankLoader = ReadSoundFile<CustomSoundBankLoader>("banks.json");
    // Not preloaded: only the lines of the player's own superstar are ever heard.
    for (const auto& [shortName, spoken] : SuperstarLines::Get().names)
        m_customBankLoader.m_playerSoundInfo.m_bankInfo.push_back(
            {shortName, {spoken, false, {SuperstarLines::BankOf(shortName)}}});
    m_gameModeAudioEvents = ReadSoundFile<std::vector<GameModeAudioEvents>>("gameModes.json");
    if (m_gameModeAudioEvents.empty()) m_gameModeAudioEvents.emplace_back();
    m_Initialized = true;
}

void SoundController::PlayMenuMusic() {
    if (!m_SoundHelper.IsBgMusicPlaying(BGMusicType::MenuBgMusic))
        m_SoundHelper.PlayBgSFX(BGMusicType::MenuBgMusic, m_uiAudioEvents.MainMenuMusic);
}

void SoundController::OnDestroy() {
    if (!m_Initialized) return;
    m_SoundHelper.Destroy();
    m_customBankLoader.UnloadMenuBankSet();
    m_customBankLoader.UnloadGameBankSet();
    Audio::Get().UnloadBank("Master");
}

float SoundController::pSFXVolume() const { return Audio::Get().GetBusVolume(Effects.bus); }
float SoundController::pMusicVolume() const { return Audio::Get().GetBusVolume(Music.bus); }
float SoundController::pCommentaryVolume() const { return Audio::Get().GetBusVolume(Commentary.bus); }
void SoundController::pSFXVolume(float volume) { SetVolume(Effects, volume); }
void SoundController::pMusicVolume(float volume) { SetVolume(Music, volume); }
void SoundController::pCommentaryVolume(float volume) { SetVolume(Commentary, volume); }

void SoundController::SetAttenuationObject(const Object* attenuationObject) {
    const Camera* camera = Camera::Main();
    if (!camera) return LogError("There is no main camera that could listen");
    Audio::Get().ListenAt(&camera->GetObject(), attenuationObject);
}

void SoundController::SetPauseAll(bool isPauseAll) { Audio::Get().PauseAll(isPauseAll); }
void SoundController::SetMuteAll(bool isMuteAll) { Audio::Get().MuteAll(isMuteAll); }

const GameModeAudioEvents& SoundController::GetGameModeAudioEvent(RACE_MODE aRaceMode) const {
    const auto found = std::ranges::find(m_gameModeAudioEvents, aRaceMode, &GameModeAudioEvents::raceMode);
    return found == m_gameModeAudioEvents.end() ? m_gameModeAudioEvents.front() : *found;
}

SoundInstance SoundController::CreateEventInstance(const std::string& eventName) {
    return Audio::Get().Create(eventName);
}

SoundInstance SoundController::PlayOneShot(const std::string& id, const Object* trans, const Body* rigidBody) {
    return Audio::Get().PlayOneShot(id, trans, rigidBody != nullptr);
}

bool SoundController::Play(SoundInstance eventInstance, const Object* trans, const Body* rigidBody, bool force) {
    if (!Audio::Get().IsValid(eventInstance)) return false;
    if (!force && IsPlaying(eventInstance)) return true;
    Audio::Get().Attach(eventInstance, trans, rigidBody != nullptr);
    Audio::Get().Start(eventInstance);
    return true;
}

bool SoundController::IsPlaying(SoundInstance eventInstance) { return Audio::Get().IsPlaying(eventInstance); }

bool SoundController::Stop(SoundInstance eventInstance, bool allowFadeout) {
    if (!Audio::Get().IsValid(eventInstance)) return false;
    Audio::Get().Stop(eventInstance, allowFadeout);
    return true;
}

void SoundController::DestroyEventInstance(SoundInstance eventInstance) { Audio::Get().Release(eventInstance); }
