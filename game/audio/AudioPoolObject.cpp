#include "AudioPoolObject.h"

#include "SoundController.h"

using namespace engine;

SoundInstance AudioPoolObject::Play(const std::string& event, const Object* transform, const Body* rigidbody) {
    id = event;
    canReclaim = false;
    return m_EventInstance = SoundController::PlayOneShot(id, transform, rigidbody);
}

void AudioPoolObject::Update() {
    if (!SoundController::IsPlaying(m_EventInstance)) canReclaim = true;
}
