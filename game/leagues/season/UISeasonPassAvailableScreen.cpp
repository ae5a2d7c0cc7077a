#include "UISeasonPassAvailableScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UISeasonPassAvailableScreen)

void UISeasonPassAvailableScreen::OnContinueClicked() {
    SceneController::Instance->ShowScreen(eScreens::RaceResultDetailedViewScreen);
}
