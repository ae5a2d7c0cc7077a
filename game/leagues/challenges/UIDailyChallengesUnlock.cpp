/*
 * Closes the announcement when the player continues: the press is reported to analytics, then the
 * detailed race results open.
 */
#include "UIDailyChallengesUnlock.h"

#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UIDailyChallengesUnlock)

void UIDailyChallengesUnlock::Continue() {
    AnalyticsHandlerHelper::Button_Clicked("Continue");
    SceneController::Instance->ShowScreen(eScreens::RaceResultDetailedViewScreen);
}
