#include "UiSeasonEndedScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/economy/RewardRow.h"
#include "game/leagues/LeagueSystemManager.h"
#include "game/shell/SceneController.h"

REGISTER_COMPONENT(UiSeasonEndedScreen)

void UiSeasonEndedScreen::OnEnable() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto* tier = league.GetTier(league.m_myLeagueProgression.user_state.tier_no);
    rewardsHolder->Show(tier && tier->season_end_rewards ? tier->season_end_rewards->reward_items : RewardItem());
}

void UiSeasonEndedScreen::ContinueButtonPressed() { SceneController::Instance->ShowScreen(eScreens::RaceRewardScreen); }
