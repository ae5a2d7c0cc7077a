#include "LeagueRankUpRewardPanel.h"

#include "LeagueWithRewardsItem.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"

using namespace engine;

REGISTER_COMPONENT(LeagueRankUpRewardPanel)

void LeagueRankUpRewardPanel::showViewAllLeagueReward(int tierNo) {
    GetObject().SetActive(true);
    leagueRewardsItemParent->m_fill = [](Object& row, int index) {
        const auto& tiers = LeagueSystemManager::Instance().GetCurrentLeagueItemList();
        row.Get<LeagueWithRewardsItem>()->setLeagueItem(tiers.at(static_cast<std::size_t>(index)));
    };
    const auto& tiers = LeagueSystemManager::Instance().GetCurrentLeagueItemList();
    leagueRewardsItemParent->SetRowCount(static_cast<int>(tiers.size()));
    leagueRewardsItemParent->ShowRow(tierNo - 1);
}

void LeagueRankUpRewardPanel::hideViewAllLeagueReward() { GetObject().SetActive(false); }
