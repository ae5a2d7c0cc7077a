/*
 * Fills the congratulations once, on opening, with the first tier of the current league list and
 * the player's own tier's first milestones. Continuing logs the press and opens the tutorial's
 * reward screen.
 */
#include "UILeagueTrailCongratulationsScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/leagues/league/LeagueEmblem.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

REGISTER_COMPONENT(UILeagueTrailCongratulationsScreen)

void UILeagueTrailCongratulationsScreen::OnEnable() {
    constexpr std::size_t FirstRewards = 4;
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto& tiers = league.GetCurrentLeagueItemList();
    // An empty list has no front element, so emblem 1 and a general term stand in for it here and
    // in the next line.
    m_leagueImg->Show(tiers.empty() ? 1 : tiers.front().tier_no);
    m_leagueNameText->SetTerm(tiers.empty() ? "LeagueScreen_key" : tiers.front().tier_name);
    std::vector<ShownReward> rewards;
    const auto& milestones = league.m_myLeagueTier.milestones;
    // The smaller number limits the loop: of 10 milestones 4 are used, of 2 both.
    for (std::size_t i = 0; i < std::min(FirstRewards, milestones.size()); ++i)
        std::ranges::copy(ListRewards(milestones[i].base_reward.reward_items), std::back_inserter(rewards));
    m_rewardHolder->ShowOneByOne(rewards);
}

void UILeagueTrailCongratulationsScreen::OnContinueClicked() {
    AnalyticsHandlerHelper::FTUE_Savepoint_8("Click_Continue_2");
    SceneController::Instance->ShowScreen(eScreens::FTUERaceResultScreen);
}
