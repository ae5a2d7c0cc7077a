/*
 * Shows one tier's reward with a caption that says how far off it is. An updated claim and a newly
 * fetched progression both lead to the same full redraw, which pairs the static season data with
 * the player's progress by list position. The tier is picked by SeasonTrack::FindPlace, so this
 * panel and the track follow one rule.
 */
#include "SeasonNextReward.h"

#include "SeasonTrack.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ClaimMilestoneRewardsManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/content/rewards/RewardRow.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SeasonNextReward)

void SeasonNextReward::OnEnable() {
    ClaimMilestoneRewardsManager::dataUpdatedEvent.Hear(this, &SeasonNextReward::Refresh);
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonNextReward::RefreshWith);
    Refresh();
}

void SeasonNextReward::Refresh() {
    const BackendDataManager& data = *BackendDataManager::instance;
    const auto* progress = data.usersSeasonProgression ? &data.usersSeasonProgression->data.milestone_details : nullptr;
    const auto place = static_cast<std::size_t>(progress ? SeasonTrack::FindPlace(*progress) : 0);
    // The two lists can differ in length and the place can lie past their ends, so it is checked
    // against both. If it fits neither or only one, caption and rewards are hidden.
    const bool isKnown = progress && data.seasonStaticData && place < data.seasonStaticData->data.milestones.size() &&
                         place < progress->milestones.size();
    m_caption->GetObject().SetActive(isKnown);
    m_rewards->GetObject().SetActive(isKnown);
    if (!isKnown) return;
    const Milestone& tier = data.seasonStaticData->data.milestones[place];
    const auto& state = progress->milestones[place];
    // The free reward goes first: the pass's is shown only when it alone can be claimed.
    const bool isOfPass = state.can_claim_premium_reward && !state.can_claim_base_reward;
    m_rewards->Show(isOfPass ? tier.season_pass_reward.reward_items : tier.base_reward.reward_items);
    const bool isWaiting = state.can_claim_base_reward || state.can_claim_premium_reward;
    FindColour(isWaiting ? "green" : "soft", m_caption->m_colour);
    // A tier still ahead shows the points that are missing: 120 wanted and 90 scored give 30, and
    // a score above the mark gives 0.
    if (state.is_completed) m_caption->SetTerm(isWaiting ? "SEASON_REWARD_WAITS" : "SEASON_ALL_REACHED");
    else
        m_caption->SetText(Format(LocalizationUtility::GetTermValue("SEASON_POINTS_TO_GO"),
                                  {std::max(0, tier.flags - progress->current_score)}));
}
