#include "UILevelUpPopup.h"

#include "AfterLevelUp.h"
#include "ContentUnlockPopup.h"
#include "LevelUpPanel.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UILevelUpPopup)

void UILevelUpPopup::OnContinueClicked() {
    ButtonClicked("Continue");
    if (std::exchange(continueClick, true)) return;
    GoOnAfterLevelUp(SceneController::GetCurrentScreen());
    ButtonPressInvoke(0);
    ContentUnlockPopup::Announce(LevelUpPanel::GetReachedLevel());
}

bool UILevelUpPopup::OnBackKey() {
    OnContinueClicked();
    return true;
}
