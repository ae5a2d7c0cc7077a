/*
 * Removes the loading screen on opening and reports the step to analytics, then reports the press
 * of continue before it moves on to the congratulations.
 */
#include "UILeagueTrailComplete.h"

#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UILeagueTrailComplete)

void UILeagueTrailComplete::OnEnable() {
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None); // the game's start may lead here
    AnalyticsHandlerHelper::FTUE_Savepoint_8("League_Trail_Complete");
}

void UILeagueTrailComplete::OnContinueClicked() {
    AnalyticsHandlerHelper::FTUE_Savepoint_8("Click_Continue_Congratulations");
    SceneController::Instance->ShowScreen(eScreens::LeagueTrailCongratulationsScreen);
}
