/*
 * Shows the player's tier, the points towards it and a bar that moves when they change. Each
 * fetched progression passes through Refresh, which works out the share, and Fill, which either
 * sets the bar or lets it glide. The share last asked for is remembered between calls and tells
 * the two cases apart.
 */
#include "SeasonTier.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SeasonTier)

void SeasonTier::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonTier::Refresh);
    // Makes the first fill after opening a jump instead of a glide.
    m_part = -1;
    Refresh();
}

void SeasonTier::Refresh(const std::string&) {
    const BackendDataManager& data = *BackendDataManager::instance;
    if (!data.seasonStaticData || !data.usersSeasonProgression) return;
    const auto& tiers = data.seasonStaticData->data.milestones;
    const MilestoneDetails& now = data.usersSeasonProgression->data.milestone_details;
    if (tiers.empty()) return;
    // Tiers count from 1: with 10 tiers, 0 becomes 1 and 12 becomes 10, so the index below stays
    // within the list.
    const int tier = std::clamp(now.current_milestone, 1, static_cast<int>(tiers.size()));
    const int wanted = tiers[static_cast<std::size_t>(tier - 1)].flags;
    tierTxt->SetText(std::to_string(tier));
    if (progressTxt) progressTxt->SetText(std::to_string(now.current_score) + "/" + std::to_string(wanted));
    // 45 of 60 points fill 0.75 of the bar; more than 60 stay at 1.
    Fill(wanted > 0 ? Clamp01(static_cast<float>(now.current_score) / static_cast<float>(wanted)) : 0);
}

// Moves the bar, so that new points are noticed.
void SeasonTier::Fill(float part) {
    constexpr double Seconds = 0.6;
    const float before = std::exchange(m_part, part);
    Object& bar = progressBar->GetObject();
    if (before < 0) progressBar->m_fill = part;
    if (before < 0 || before == part) return;
    Tween::Cancel(bar);
    // Starts from what the bar shows now, which may be midway through the glide just cancelled.
    Tween::Number(bar, progressBar->m_fill, part, Seconds, [this](float fill) { progressBar->m_fill = fill; },
                  {.ease = Ease::OutQuad});
}
