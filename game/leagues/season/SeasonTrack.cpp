#include "SeasonTrack.h"

#include "SeasonRewardMilestoneItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ClaimMilestoneRewardsManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SeasonTrack)

namespace {

// The part of a tier's strip that is behind the player. The strip's middle is where the tier is reached.
float FindWay(const std::vector<Milestone>& tiers, std::size_t index, int score) {
    const auto reached = [&](std::size_t tier) {
        if (tier >= tiers.size()) return 0.0f;
        const int from = tier > 0 ? tiers[tier - 1].flags : 0, length = tiers[tier].flags - from;
        return length > 0 ? static_cast<float>(score - from) / static_cast<float>(length) : 1.0f;
    };
    return std::clamp(reached(index) - 0.5f, 0.0f, 0.5f) + std::clamp(reached(index + 1), 0.0f, 0.5f);
}

// The first reward that waits, or else the tier that the player is in.
int FindPlace(const MilestoneDetails& progress) {
    const auto& tiers = progress.milestones;
    const auto waiting = std::ranges::find_if(
        tiers, [](const auto& tier) { return tier.can_claim_base_reward || tier.can_claim_premium_reward; });
    return waiting != tiers.end() ? static_cast<int>(waiting - tiers.begin()) : progress.current_milestone - 1;
}

} // namespace

void SeasonTrack::OnEnable() {
    m_isPlaced = false;
    scroll->m_fill = [this](Object& row, int index) { ShowTier(row, index); };
    ClaimMilestoneRewardsManager::dataUpdatedEvent.Hear(this, &SeasonTrack::Refresh);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonTrack::RefreshWith);
    Refresh();
}

void SeasonTrack::Refresh() {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const MilestoneDetails& progress = data.usersSeasonProgression->data.milestone_details;
    scroll->SetRowCount(
        static_cast<int>(std::min(data.seasonStaticData->data.milestones.size(), progress.milestones.size())));
    scroll->RefreshVisible();
    if (!std::exchange(m_isPlaced, true)) scroll->ShowRow(FindPlace(progress));
}

void SeasonTrack::ShowTier(Object& row, int index) const {
    const BackendDataManager& data = *BackendDataManager::instance;
    const auto& tiers = data.seasonStaticData->data.milestones;
    const MilestoneDetails& progress = data.usersSeasonProgression->data.milestone_details;
    const auto i = static_cast<std::size_t>(index);
    if (i >= tiers.size() || i >= progress.milestones.size()) return;
    auto& item = *row.Get<SeasonRewardMilestoneItem>();
    item.SetItem(index, tiers[i], progress.milestones[i]);
    item.m_highlight->SetActive(tiers[i].level == progress.current_milestone);
    item.m_way->m_fill = FindWay(tiers, i, progress.current_score);
}
