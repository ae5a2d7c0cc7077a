#include "AudioEvent.h"

#include "SoundController.h"

#include <numeric>

using namespace engine;

SoundInstance AudioEvent::Play(const Object* trans, const Body* rigidbody) const {
    return enable ? SoundController::PlayOneShot(eventName, trans, rigidbody) : 0;
}

bool AudioEvent::PlayVO(bool force) const {
    return enable && SoundController::pInstance()->m_SoundHelper.PlayVoiceOver(eventName, force);
}

void AudioEventProbability::AddEvent(const AudioEvent& aEvent) {
    if (aEvent.enable) eventsName.push_back(aEvent);
}

const AudioEvent* AudioEventProbability::GetAudioEvent() const {
    if (eventsName.empty()) return nullptr;
    const int sum = std::accumulate(eventsName.begin(), eventsName.end(), 0,
                                    [](int total, const AudioEvent& event) { return total + event.weight; });
    int r = Random::Range(0, sum);
    for (const AudioEvent& event : eventsName)
        if ((r -= event.weight) < 0) return &event;
    return &eventsName[static_cast<std::size_t>(Random::Range(0, static_cast<int>(eventsName.size()) - 1))];
}

std::string AudioEventProbability::GetEventPath() const {
    const AudioEvent* event = GetAudioEvent();
    return event ? event->eventName : "";
}

SoundInstance AudioEventProbability::PlayWithProbability(const Object* trans, const Body* rigidbody) const {
    const AudioEvent* event = GetAudioEvent();
    return event ? event->Play(trans, rigidbody) : 0;
}

bool AudioEventProbability::PlayVOWithProbability(bool force) const {
    const AudioEvent* event = GetAudioEvent();
    return event && event->PlayVO(force);
}
