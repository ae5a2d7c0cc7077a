/*
 * Returns to the main menu's PVP screen, setting isFromGameOver before the change of scene is
 * requested.
 */
#include "UiYourChestsScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiYourChestsScreen)

void UiYourChestsScreen::ContinueButtonPressed() {
    ButtonClicked("Continue");
    GameManager::instance->isFromGameOver = true;
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
}
