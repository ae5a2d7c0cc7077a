#pragma once
// A sound that a scene or template places.
#include "engine/audio/SoundEmitter.h"

class OzySoundEventEmitter : public engine::SoundEmitter {
public:
    FIELDS(("Event", m_event), ("PlayOnStart", m_playsOnStart), ("AllowFadeout", m_fadesOut))
    engine::SoundInstance EventInstance() const { return GetInstance(); }
};
