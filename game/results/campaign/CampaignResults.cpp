#include "CampaignResults.h"

#include "engine/interface/Rect.h"
#include "game/audio/SoundController.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

void ShowCampaignResultStage() {
    SoundController& sound = *SoundController::pInstance();
    sound.PlayMenuMusic();
    sound.m_SoundHelper.SetBgMusicLogic(BGMusicType::CrowdBgMusic, "Crowd Parameter", 0);
    GameManager::instance->m_gameState = eGameState::Menu_1;
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::MainMenu3D);
    // The superstar stands left of the screen's panel, however wide the window is.
    const float aside = 0.95f * Canvas::Width() / Canvas::Height() - 0.86f;
    if (const auto& stage = MainMenu3dController::Instance)
        stage->AnimateCamera({.positionOffset = {aside, 0.2f, -0.9f}, .moveInstantly = false});
}

void LeaveCampaignResultStage() {
    if (const auto& stage = MainMenu3dController::Instance) stage->MoveCameraToDefaultPosition(true);
}

void ReturnToCampaignMap() { SceneController::Instance->ShowScreen(eScreens::CampaignRaceViewScreen); }
