#include "ChallengeProgressStatus.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/leagues/season/TierIncrementPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(ChallengeProgressStatus)

void ChallengeProgressStatus::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this,
                                                                                &ChallengeProgressStatus::ShowTier);
}

void ChallengeProgressStatus::ShowTier(const std::string&) { TierIncrementPopup::ShowIfReached(); }

void ChallengeProgressStatus::ViewAll() {
    AnalyticsHandlerHelper::Button_Clicked("View All Challenges");
    PopupManager::Instance->HideAll(); // after a lost race another one waits below
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonChallengesScreen);
}
