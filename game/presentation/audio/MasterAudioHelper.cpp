#include "MasterAudioHelper.h"

#include "SoundController.h"
#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(MasterAudioHelper)

void MasterAudioHelper::PlaySound(GAME_SOUND aSound, int, bool) {
    if (aSound != GAME_SOUND::eBACK && aSound != GAME_SOUND::eBUTTON_TAP) return;
    const auto controller = SoundController::pInstance();
    const UIAudioEvents& events = controller->m_uiAudioEvents;
    controller->m_SoundHelper.PlayOneShotSFX(aSound == GAME_SOUND::eBACK ? events.ButtonTapBack : events.ButtonTapGeneric);
}
