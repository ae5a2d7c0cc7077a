#include "MasterAudioHelper.h"

#include "SoundController.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(MasterAudioHelper)

namespace {
// The frame of the last button's sound: a handler that asks for it again adds nothing.
std::uint64_t s_buttonFrame = ~0ull;
} // namespace

void MasterAudioHelper::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    engine::Button::s_onSound = [](engine::Button& button) {
        PlaySound(button.m_sound == "back" ? GAME_SOUND::eBACK : GAME_SOUND::eBUTTON_TAP);
        s_buttonFrame = engine::World::Get().m_frame;
    };
}

void MasterAudioHelper::PlaySound(GAME_SOUND aSound, int, bool) {
    if (aSound != GAME_SOUND::eBACK && aSound != GAME_SOUND::eBUTTON_TAP) return;
    if (s_buttonFrame == engine::World::Get().m_frame) return;
    const auto controller = SoundController::pInstance();
    const UIAudioEvents& events = controller->m_uiAudioEvents;
    controller->m_SoundHelper.PlayOneShotSFX(aSound == GAME_SOUND::eBACK ? events.ButtonTapBack
                                                                         : events.ButtonTapGeneric);
}
