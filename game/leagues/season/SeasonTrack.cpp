/*
 * Fills a scrolling row of tiers and one fixed place for the last tier, and moves the scroll to
 * the tier that matters now. Claims and fetched progressions both run Refresh, which redraws the
 * visible rows and glides only if that tier has changed. The list asks for its rows through a
 * callback set on enabling, and the fixed tier is drawn by the same method.
 */
#include "SeasonTrack.h"

#include "SeasonRewardMilestoneItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Tween.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ClaimMilestoneRewardsManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SeasonTrack)

namespace {

constexpr int Ahead = 4; // tiers beyond the player's, from where the track glides back when it opens

// The part of a tier's strip that is behind the player. The strip's middle is where the tier is reached.
float FindWay(const std::vector<Milestone>& tiers, std::size_t index, int score) {
    // Gives the share of the stretch from the tier before that the score has covered; below 0 or
    // above 1 is cut off later. A stretch without length counts as covered, and beyond the last
    // tier there is none.
    const auto reached = [&](std::size_t tier) {
        if (tier >= tiers.size()) return 0.0f;
        const int from = tier > 0 ? tiers[tier - 1].flags : 0, length = tiers[tier].flags - from;
        return length > 0 ? static_cast<float>(score - from) / static_cast<float>(length) : 1.0f;
    };
    // The left half of a strip is the second half of the way to its tier, the right half the first
    // half of the way to the next. With tiers at 100 and 200 and a score of 130, strip 0 gets 0.5
    // + 0.3 = 0.8; with a score of 60 it gets 0.1 + 0.
    return std::clamp(reached(index) - 0.5f, 0.0f, 0.5f) + std::clamp(reached(index + 1), 0.0f, 0.5f);
}

} // namespace

int SeasonTrack::FindPlace(const MilestoneDetails& progress) {
    const auto& tiers = progress.milestones;
    // The earliest waiting reward wins, even far behind the player. Otherwise the current tier,
    // counted from 1, becomes an index: 5 gives 4, and 0 gives 0. The result can lie past the
    // list, so callers have to bound it.
    const auto waiting = std::ranges::find_if(
        tiers, [](const auto& tier) { return tier.can_claim_base_reward || tier.can_claim_premium_reward; });
    return waiting != tiers.end() ? static_cast<int>(waiting - tiers.begin())
                                  : std::max(progress.current_milestone, 1) - 1;
}

void SeasonTrack::OnEnable() {
    m_place = -1;
    // Has to be set before Refresh, which makes the list draw its rows.
    scroll->m_fill = [this](Object& row, int index) { ShowTier(row, index); };
    ClaimMilestoneRewardsManager::dataUpdatedEvent.Hear(this, &SeasonTrack::Refresh);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonTrack::RefreshWith);
    Refresh();
}

void SeasonTrack::Refresh() {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const MilestoneDetails& progress = data.usersSeasonProgression->data.milestone_details;
    const int count =
        static_cast<int>(std::min(data.seasonStaticData->data.milestones.size(), progress.milestones.size()));
    scroll->SetRowCount(count - 1);
    scroll->RefreshVisible();
    if (count > 0) ShowTier(*m_last, count - 1);
    const int last = count - 2; // that scrolls
    // The fixed tier is no target for scrolling: of 10 tiers the rows are 0 to 8, so place 9
    // becomes 8.
    const int before = std::exchange(m_place, std::min(FindPlace(progress), last));
    if (before < 0) scroll->ShowRow(std::min(m_place + Ahead, last)); // shows what is to come first
    // With the place unchanged the scroll stays where the player left it.
    if (before != m_place) GoToNext();
}

void SeasonTrack::GoToNext() {
    constexpr double Seconds = 0.6;
    const float from = scroll->GetPosition().x;
    // Jumps to the target just to read its position; the glide then starts from the old one.
    scroll->ShowRow(m_place);
    const float to = scroll->GetPosition().x;
    const auto glide = [this](float x) {
        // A drag by the player ends the glide, so that the two do not pull against each other.
        if (scroll->IsDragged()) Tween::Cancel(GetObject());
        else scroll->SetPosition({x, 0});
    };
    Tween::Cancel(GetObject());
    Tween::Number(GetObject(), from, to, Seconds, glide, {.ease = Ease::OutQuad});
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
