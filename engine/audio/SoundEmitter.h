#pragma once
// Plays one event at its object, one instance at a time.
#include "Audio.h"
#include "engine/core/Component.h"

namespace engine {

class SoundEmitter : public Component {
public:
    std::string m_event;
    bool m_playsOnStart = false, m_fadesOut = true;
    FIELDS(("event", m_event), ("playsOnStart", m_playsOnStart), ("fadesOut", m_fadesOut))
    HANDLERS(Play, Stop)

    // Starts at this object's place and stays there; attach the instance to make it follow. An earlier instance plays
    // to its end; loops stop.
    void Play();
    void Stop();
    void SetParameter(const std::string& name, float value, bool isAtOnce = false);
    bool IsPlaying() const { return Audio::Get().IsPlaying(m_instance); }
    SoundInstance GetInstance() const { return m_instance; }

    void OnStart() override;
    void OnQuit() override { m_isQuitting = true; }
    void OnDestroy() override;

private:
    void LetGo();

    SoundInstance m_instance = 0;
    bool m_isQuitting = false;
};

} // namespace engine
