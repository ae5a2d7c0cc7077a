#include "MainMenuManager.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/audio/SoundController.h"

REGISTER_COMPONENT(MainMenuManager)

void MainMenuManager::OnCreate() { Instance = this; }

// Not only home leads on from a race: who quits one of the story is back on the map.
void MainMenuManager::OnStart() {
    SoundController& sound = *SoundController::pInstance();
    sound.m_customBankLoader.LoadMenuBankSet();
    sound.PlayMenuMusic();
}

void MainMenuManager::ShowFlat(int number) {
    if (m_cameraObject) m_cameraObject->SetActive(number != 0);
    if (m_2dBg_1) m_2dBg_1->SetActive(number == 1);
    if (m_2dBg_2) m_2dBg_2->SetActive(number == 2);
}
