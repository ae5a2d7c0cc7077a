#include "UiLootBoxScreen.h"

#include "RaceChestManager.h"
#include "engine/core/TemplateFile.h"
#include "game/audio/SoundController.h"

REGISTER_COMPONENT(UiLootBoxScreen)

void UiLootBoxScreen::OnEnable() {
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_commonAudioEvents.LootBoxGeneric);
    if (const auto& chests = RaceChestManager::Instance) chests->ClearAllBadges();
}
