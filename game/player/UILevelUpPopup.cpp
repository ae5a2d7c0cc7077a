#include "UILevelUpPopup.h"

#include "AfterLevelUp.h"
#include "ContentUnlockPopup.h"
#include "LevelUpPanel.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UILevelUpPopup)

namespace {
constexpr const char* Unannounced = "m_levelUpNews"; // the level whose news are still to come; 0 = none
}

// The news follow the popup, but the game may be closed on it: they are kept for the next visit to the home screen.
void UILevelUpPopup::OnEnable() {
    continueClick = false;
    ServerSidePlayerPref::pInstance().SetInt(Unannounced, LevelUpPanel::GetReachedLevel());
}

bool UILevelUpPopup::AnnounceNews() {
    ServerSidePlayerPref& kept = ServerSidePlayerPref::pInstance();
    const int level = kept.GetInt(Unannounced);
    if (level == 0) return false;
    kept.SetInt(Unannounced, 0);
    return ContentUnlockPopup::Announce(level);
}

void UILevelUpPopup::OnContinueClicked() {
    ButtonClicked("Continue");
    if (std::exchange(continueClick, true)) return;
    GoOnAfterLevelUp(SceneController::GetCurrentScreen());
    ButtonPressInvoke(0);
    AnnounceNews();
    LevelUpPanel::TellExchange(); // above them
}

bool UILevelUpPopup::OnBackKey() {
    OnContinueClicked();
    return true;
}
