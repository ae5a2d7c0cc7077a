/*
 * Decides where the game goes once a new level has been shown. The campaign's reward screen stays,
 * and only the level-up is struck from the held race reply. Elsewhere a running tutorial first
 * reports its stage, and its reply is handled later by a callback. Only the two screens that end a
 * race then lead on to another.
 */
#include "AfterLevelUp.h"

#include "game/backend/BackendDataManager.h"
#include "game/records/CampaignProgression.h"
#include "game/records/FTUERewardData.h"
#include "game/records/GenericApiResponse.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/tutorial/FTUEManager.h"

namespace {

using SavePoint = FTUEManager::eSavePoints;

// Replaces the held reply by a copy without the level-up, so the rest of its updates stay
// available.
void ForgetCampaignLevelUp() {
    auto& held = GameManager::instance->m_endRaceCampaign;
    if (!held || !held->m_otherUpdates) return;
    auto told = std::make_shared<GenericApiResponseClass<CampaignRaceEndApiResponseData>>(*held);
    told->m_otherUpdates->level_up.reset();
    held = std::move(told);
}

void OnStageReported(const FTUERewardData& reply) {
    FTUEManager& tutorial = *FTUEManager::Instance;
    const bool isOver = !FTUEManager::IsTutorialOn();
    // Reporting stage 3, for example, makes 4 the current stage.
    if (!isOver) tutorial.m_currentStage = reply.data.ftue_stage + 1;
    if (reply.data.reward) GameManager::instance->Apply(*reply.data.reward);
    if (!isOver && tutorial.m_currentSavePoint == SavePoint::FTUE_MAIN_MENU_END)
        SceneController::Instance->ShowScreen(eScreens::TrackUnlockScreen);
}

// Some levels unlock a feature that is presented on its own screen.
eScreens GetNextScreen(int level) {
    if (level == 3) return eScreens::DailyChallengesUnlock;
    return level == 4 ? eScreens::SeasonPassAvailable : eScreens::RaceResultDetailedViewScreen;
}

} // namespace

bool GoOnAfterLevelUp(eScreens toldOn) {
    if (toldOn == eScreens::CampaignResultRewardsScreen) return ForgetCampaignLevelUp(), false;
    if (FTUEManager::IsTutorialOn())
        FTUEManager::Instance->SetFTUEStatus(&OnStageReported, [](int) {}, FTUEManager::Instance->m_currentStage);
    // The menus have no race whose results could follow.
    if (toldOn != eScreens::RaceResultScreen && toldOn != eScreens::GameOverScreen) return false;
    // Level 3 leads to the daily challenges, 4 to the season pass, others to the race's details.
    SceneController::Instance->ShowScreen(GetNextScreen(BackendDataManager::GetScores().LEVEL));
    return true;
}
