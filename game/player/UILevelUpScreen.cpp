#include "UILevelUpScreen.h"

#include "AfterLevelUp.h"
#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UILevelUpScreen)

void UILevelUpScreen::OnContinueClicked() {
    ButtonClicked("Continue");
    const eScreens before = SceneController::pPreviousScreen();
    if (!std::exchange(continueClick, true) && !GoOnAfterLevelUp(before)) SceneController::Instance->ShowScreen(before);
}
