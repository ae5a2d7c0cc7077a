#include "UiTierIncrementScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiTierIncrementScreen)

void UiTierIncrementScreen::ContinueButtonPressed() {
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonChallengesScreen);
}
