/*
 * Turns the component's events into calls to Audio and keeps the handle of the current instance.
 * Whenever the handle is given back it becomes 0, so no instance is released twice.
 */
#include "SoundEmitter.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

namespace engine {

REGISTER_COMPONENT(SoundEmitter)

void SoundEmitter::OnStart() {
    if (m_playsOnStart) Play();
}

void SoundEmitter::Play() {
    Audio& audio = Audio::Get();
    LetGo();
    m_instance = audio.Create(m_event);
    // Placed before it starts, so that no part of it sounds without a place.
    audio.SetPosition(m_instance, GetObject().GetDrawnPose().position);
    audio.Start(m_instance);
}

void SoundEmitter::Stop() {
    Audio::Get().Stop(m_instance, m_fadesOut);
    Audio::Get().Release(std::exchange(m_instance, 0));
}

void SoundEmitter::SetParameter(const std::string& name, float value, bool isAtOnce) {
    Audio::Get().SetParameter(m_instance, name, value, isAtOnce);
}

// A loop has no end of its own, and nobody could stop it later.
void SoundEmitter::LetGo() {
    Audio& audio = Audio::Get();
    if (audio.IsLooping(m_instance)) audio.Stop(m_instance);
    audio.Release(std::exchange(m_instance, 0));
}

void SoundEmitter::OnDestroy() {
    if (m_isQuitting) return;
    // Has to come before LetGo, which sets the handle to 0.
    Audio::Get().Detach(m_instance);
    LetGo();
}

} // namespace engine
