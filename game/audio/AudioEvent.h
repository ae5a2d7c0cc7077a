#pragma once
// Sounds to choose from by weight: the race's first line, the winner's.
#include "engine/audio/Audio.h"

#include <string>
#include <vector>

namespace engine {
class Body;
class Object;
} // namespace engine

struct AudioEvent {
    std::string eventName;
    int weight = 0;
    bool enable = true;
    FIELDS(eventName, weight, enable)

    engine::SoundInstance Play(const engine::Object* trans = nullptr, const engine::Body* rigidbody = nullptr) const;
    bool PlayVO(bool force) const;
};

class AudioEventProbability {
public:
    std::vector<AudioEvent> eventsName;

    void AddEvent(const AudioEvent& aEvent); // only when it is enabled
    const AudioEvent* GetAudioEvent() const; // none when there is nothing to choose from
    std::string GetEventPath() const;
    engine::SoundInstance PlayWithProbability(const engine::Object* trans = nullptr,
                                              const engine::Body* rigidbody = nullptr) const;
    bool PlayVOWithProbability(bool force) const;
};
