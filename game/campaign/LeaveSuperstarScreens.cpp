#include "LeaveSuperstarScreens.h"

#include "game/lobby/GamePlayDataManager.h"
#include "game/shell/screens/ScreenController.h"

void LeaveSuperstarScreens(UIScreen& screen) {
    const bool wasUpgrading = screen.previousScreen == eScreens::SuperstarScreen ||
                              screen.previousScreen == eScreens::SuperstarTrainingScreen;
    if (wasUpgrading && GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN)
        ScreenController::Instance->ForceClearHistory(screen);
}
