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
#include <ranges>

REGISTER_COMPONENT(UILeagueTrailCongratulationsScreen)

void UILeagueTrailCongratulationsScreen::OnEnable() {
    constexpr int FirstRewards = 4;
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto& tiers = league.GetCurrentLeagueItemList();
    m_leagueImg->Show(tiers.empty() ? 1 : tiers.front().tier_no);
    m_leagueNameText->SetTerm(tiers.empty() ? "LeagueScreen_key" : tiers.front().tier_name);
    std::vector<ShownReward> rewards;
    for (const auto& milestone : league.m_myLeagueTier.milestones | std::views::take(FirstRewards))
        std::ranges::copy(ListRewards(milestone.base_reward.reward_items), std::back_inserter(rewards));
    m_rewardHolder->ShowOneByOne(rewards);
}

void UILeagueTrailCongratulationsScreen::OnContinueClicked() {
    AnalyticsHandlerHelper::FTUE_Savepoint_8("Click_Continue_2");
    SceneController::Instance->ShowScreen(eScreens::FTUERaceResultScreen);
}
