#include "LeagueRewardStrip.h"

#include "LeagueRewardItem.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(LeagueRewardStrip)

namespace {
constexpr float FirstReward = 100, RewardStep = 210; // where the rewards stand along their bar
} // namespace

void LeagueRewardStrip::Show(const std::vector<const LeagueSystemManager::Milestone*>& milestones) {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int trophies = BackendDataManager::GetScores().TROPHY;
    GetWorld().DestroyChildren(rewardItemParent->GetObject());
    progressBar->GetObject().SetActive(!milestones.empty());
    if (milestones.empty()) return;
    const auto next = std::ranges::find_if(milestones, [&](const auto* each) { return trophies < each->flags; });
    m_next = std::min(static_cast<std::size_t>(next - milestones.begin()), milestones.size() - 1);
    const float part = league.GetRoadFill(trophies, milestones[m_next]->flags);
    progressBar->m_size.x =
        m_next == 0 ? part * FirstReward : FirstReward + (static_cast<float>(m_next - 1) + part) * RewardStep;
    for (const auto* milestone : milestones) {
        const auto* own = league.GetOwnMilestone(milestone->level);
        const bool isReached = own && own->is_completed, isWaiting = isReached && own->can_claim_base_reward;
        for (const ShownReward& reward : ListRewards(milestone->base_reward.reward_items))
            GetWorld()
                .Instantiate(FindTemplate("Prefabs/LeagueRewardItem"), &rewardItemParent->GetObject())
                ->Get<LeagueRewardItem>()
                ->Show(reward, milestone->flags, isReached && !isWaiting, isWaiting);
    }
    Invoke(&LeagueRewardStrip::ScrollToPlayer, 0.1); // once the layout has placed them
}

void LeagueRewardStrip::ScrollToPlayer() {
    Object& cells = rewardItemParent->GetObject();
    if (m_next < cells.GetChildCount()) m_view->ScrollTo(*cells.GetChild(m_next).Get<Rect>());
}
