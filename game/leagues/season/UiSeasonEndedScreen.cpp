#include "UiSeasonEndedScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/content/rewards/RewardRow.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiSeasonEndedScreen)

void UiSeasonEndedScreen::OnEnable() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto& own = league.m_myLeagueProgression;
    const auto* tier = league.GetTier(own.season_end_tier > 0 ? own.season_end_tier : own.user_state.tier_no);
    rewardsHolder->Show(tier && tier->season_end_rewards ? tier->season_end_rewards->reward_items : RewardItem());
}

// After a race its reward screen follows, after a letter the present season.
void UiSeasonEndedScreen::ContinueButtonPressed() {
    SceneController& scenes = *SceneController::Instance;
    scenes.ShowScreen(scenes.GetCurrentScene() == eScenes::MainMenu ? eScreens::SeasonChallengesScreen
                                                                    : eScreens::RaceRewardScreen);
}
