#include "SoundHelper.h"

#include "SoundController.h"

using namespace engine;

void SoundHelper::Destroy() {
    m_AudioPool.DestroyPool();
    for (const SoundInstance music : m_BgSFX) SoundController::DestroyEventInstance(music);
}

SoundInstance SoundHelper::PlayOneShotSFX(const std::string& stringid, const Object* trans, const Body* rigidbody) {
    return m_AudioPool.Get().Play(stringid, trans, rigidbody);
}

void SoundHelper::PlayBgSFX(BGMusicType musicType, const std::string& id) {
    StopBgSFX(musicType);
    Slot(musicType) = SoundController::CreateEventInstance(id);
    SoundController::Play(Slot(musicType), nullptr, nullptr, true);
}

void SoundHelper::StopBgSFX(BGMusicType musicType) {
    SoundController::Stop(Slot(musicType), true);
    SoundController::DestroyEventInstance(Slot(musicType));
}

void SoundHelper::SetBgMusicLogic(BGMusicType musicType, const std::string& key, float value) {
    Audio::Get().SetParameter(Slot(musicType), key, value);
}

bool SoundHelper::IsBgMusicPlaying(BGMusicType musicType) const {
    return SoundController::IsPlaying(m_BgSFX.at(static_cast<std::size_t>(musicType)));
}

void SoundHelper::PlayGamePauseSnapshot(const std::string& id) {
    StopGamePauseSnapshot();
    m_GamePauseSnap = SoundController::CreateEventInstance(id);
    SoundController::Play(m_GamePauseSnap, nullptr, nullptr, true);
}

void SoundHelper::StopGamePauseSnapshot() {
    SoundController::Stop(m_GamePauseSnap, true);
    SoundController::DestroyEventInstance(m_GamePauseSnap);
}

bool SoundHelper::PlayVoiceOver(const std::string& strId, bool force) {
    if (!force && SoundController::IsPlaying(m_VoiceOver)) return false;
    SoundController::Stop(m_VoiceOver, false);
    SoundController::DestroyEventInstance(m_VoiceOver);
    m_VoiceOver = SoundController::CreateEventInstance(strId);
    SoundController::Play(m_VoiceOver, nullptr, nullptr, true);
    return true;
}

void SoundHelper::StopVoiceOver() { SoundController::DestroyEventInstance(m_VoiceOver); }
