#include "GameLaunchPopupManager.h"

#include "StarterPackPopup.h"
#include "engine/core/DateTime.h"
#include "engine/core/PerRun.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/PopupManager.h"
#include "game/shell/SceneController.h"
#include "game/shell/ScreenController.h"

using namespace engine;

GameLaunchPopupManager& GameLaunchPopupManager::Instance() { return OfThisRun<GameLaunchPopupManager>(); }

// Whoever has never raced is here to ride.
void GameLaunchPopupManager::ShowLaunchPopup() {
    if (BackendDataManager::GetScores().TOTAL_MATCH == 0 || PopupManager::Instance->IsPopup()) return;
    const int today = DateTime::LocalNow().DayOfYear();
    const bool isNewDay = Preferences::Get().GetInt("DailyFirstLogin") != today;
    if (!isNewDay && m_popupShown) return;
    m_popupShown = true;
    Preferences::Get().SetInt("DailyFirstLogin", today);
    if (isNewDay && ScreenController::HasScreen(eScreens::DailyLoginRewardScreen))
        SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::DailyLoginRewardScreen);
    ShowStarterPackPopup();
}

void GameLaunchPopupManager::ShowStarterPackPopup() {
    if (StarterPackPopup::HasPack()) PopupManager::Instance->ShowToClose(ePopupName::StarterPackPopup);
}
