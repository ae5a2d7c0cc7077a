/*
 * Leaves the challenges screen for the main menu, after first giving a newly reached tier its
 * popup.
 */
#include "UiChallengesProgressScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/leagues/season/TierIncrementPopup.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiChallengesProgressScreen)

void UiChallengesProgressScreen::Continue() {
    if (TierIncrementPopup::ShowIfReached()) return; // the next press goes on
    // Only eRANKED returns to the ranked modes; every other game mode goes to the unranked ones.
    const bool isRanked = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eRANKED;
    SceneController::Instance->ShowScreen(eScenes::MainMenu,
                                          isRanked ? eScreens::PVPRankedModesScreen : eScreens::PVPUnRankedModesScreen);
}
