#pragma once
// A record of one short sound, used again when it has ended.
#include "engine/audio/Audio.h"
#include "engine/core/Object.h"

namespace engine {
class Body;
}

class AudioPoolObject {
public:
    bool canReclaim = false;
    std::string id;
    engine::SoundInstance m_EventInstance = 0;

    engine::SoundInstance Play(const std::string& id, const engine::Object* transform, const engine::Body* rigidbody);
    void Update(); // sees whether the sound has ended
};
