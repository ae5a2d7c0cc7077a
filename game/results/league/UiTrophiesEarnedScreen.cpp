/*
 * Shows the league and its strip of rewards, and claims those that wait, one after another.
 * OnEnable starts the chain; each successful reply refreshes the strip and asks for the next
 * claim, until none is left or one is refused. m_isClaiming spans the whole chain and blocks the
 * continue button. After that the way leads to the promotion screen if the league has changed,
 * else to the race's rewards.
 */
#include "UiTrophiesEarnedScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/leagues/league/LeagueEmblem.h"
#include "game/leagues/league/LeagueItem.h"
#include "game/leagues/league/LeagueRewardStrip.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiTrophiesEarnedScreen)

// Shows the old league if the player has just left it.
void UiTrophiesEarnedScreen::OnEnable() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int now = league.m_myLeagueProgression.user_state.tier_no;
    prevIcon->Show(now);
    // In the highest league there is no next one, so both icons show the present league.
    nextIcon->Show(league.GetTier(now + 1) ? now + 1 : now);
    ShowTier(league.HasTierChanged() ? GameManager::instance->prevLeagueTierCount : now);
    // If the screen is opened again while a claim is still out, a second chain must not start
    // beside it.
    if (!m_isClaiming) CliamReward();
}

void UiTrophiesEarnedScreen::ShowTier(int tierNo) {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    m_shownTier = tierNo;
    if (const auto* tier = league.GetTier(tierNo)) leagueItem->SetLeagueItem(*tier, league.GetTier(tierNo - 1), false);
    m_rewards->Show(league.GetPerticulerTierMilestoneReward(tierNo));
}

// One at a time: each reply has the whole wallet, and a late one would restore an older state. After a refusal all
// others stay on the trophy road.
void UiTrophiesEarnedScreen::CliamReward() {
    LeagueSystemManager& league = LeagueSystemManager::Instance();
    // Asked for anew in each round, with the trophies of that moment. An empty list ends the chain
    // and frees the button.
    const auto waiting = league.GetRewardsListTobeClaimed(league.m_myLeagueProgression.user_state.tier_no,
                                                          BackendDataManager::GetScores().TROPHY);
    m_isClaiming = !waiting.empty();
    if (!m_isClaiming) return;
    // The reward is copied into the callback, because the local list is gone by the time the reply
    // arrives.
    const auto take = [this, reward = waiting.front()->base_reward.reward_items] {
        AnalyticsCommonData gain(reward);
        AnalyticsHandlerHelper::Earn_Inventory_Item("League Reward", &gain);
        AnalyticsHandlerHelper::League_Milestone_Reward(LeagueSystemManager::Instance().GetCurrentTierName(), &gain);
        // Uses the remembered league, which may be the old one, so a reply does not switch the
        // view to the new league.
        ShowTier(m_shownTier);
        CliamReward();
    };
    league.ClaimLeagueMilestoneReward(waiting.front()->level, IfAlive(this, take),
                                      IfAlive(this, [this](int) { m_isClaiming = false; }));
}

void UiTrophiesEarnedScreen::ContinueButtonPressed() {
    ButtonClicked("Continue");
    if (m_isClaiming) return;
    const bool isNews = LeagueSystemManager::Instance().HasTierChanged();
    SceneController::Instance->ShowScreen(isNews ? eScreens::PramotionDemotionScreen : eScreens::RaceRewardScreen);
}
