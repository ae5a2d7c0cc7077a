#include "LeagueWithRewardsItem.h"

#include "LeagueEmblem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"

#include <algorithm>

REGISTER_COMPONENT(LeagueWithRewardsItem)

void LeagueWithRewardsItem::setLeagueItem(const LeagueSystemManager::Tier& tier) {
    leagueIcon->Show(tier.tier_no);
    leagueName_Text->SetTerm(tier.tier_name);
    std::vector<ShownReward> rewards;
    for (const auto* milestone : LeagueSystemManager::Instance().GetPerticulerTierMilestoneReward(tier.tier_no))
        std::ranges::copy(ListRewards(milestone->base_reward.reward_items), std::back_inserter(rewards));
    leagueRewardItemParent->Show(rewards);
}
