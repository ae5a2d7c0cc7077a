/*
 * Chooses which popup, if any, greets the player on a visit to the home screen. ShowLaunchPopup
 * tries them by rank and returns at the first that applies: a new level, other news, the daily
 * rewards, then the starter pack. What was shown is remembered for the run in the members, and for
 * the day in the preferences.
 */
#include "GameLaunchPopupManager.h"

#include "engine/core/DateTime.h"
#include "engine/core/PerRun.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/store/StarterPackPopup.h"
#include "game/player/LevelUpPanel.h"
#include "game/player/UILevelUpPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

#include <utility>

using namespace engine;

GameLaunchPopupManager& GameLaunchPopupManager::Instance() { return OfThisRun<GameLaunchPopupManager>(); }

// One a visit, and none before the first race. Days are in UTC, as the server's rewards change with them.
void GameLaunchPopupManager::ShowLaunchPopup() {
    const int level = BackendDataManager::GetScores().LEVEL;
    // The level is noted only while the panel is open. At level 4 with 0 noted the popup comes up
    // and 4 is kept, so the next visit at level 4 goes on to the other popups.
    if (LevelUpPanel::IsOpen() && std::exchange(m_toldLevel, level) != level) {
        PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
        return;
    }
    if (UILevelUpPopup::AnnounceNews() || LevelUpPanel::TellExchange()) return;
    if (BackendDataManager::GetScores().XP == 0) return; // races of the story count, too
    const int today = DateTime::UtcNow().DayOfYear();
    Preferences& kept = Preferences::Get();
    if (kept.GetInt("DailyFirstLogin") != today) {
        // Noted before the screen is shown, so the rewards come up by themselves once a day even
        // if they are left unclaimed.
        kept.SetInt("DailyFirstLogin", today);
        // A new day gives the starter pack another chance. It waits for the next visit if the
        // daily screen is shown now.
        m_popupShown = false;
        if (ScreenController::HasScreen(eScreens::DailyLoginRewardScreen))
            return SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::DailyLoginRewardScreen);
    }
    if (!std::exchange(m_popupShown, true)) ShowStarterPackPopup();
}

void GameLaunchPopupManager::ShowStarterPackPopup() {
    if (StarterPackPopup::HasPack()) PopupManager::Instance->ShowToClose(ePopupName::StarterPackPopup);
}
