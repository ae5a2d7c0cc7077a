/*
 * Draws one tier with its free and its pass reward, and claims either of them. A claim is marked
 * in the shared progression and in a set of open claims before the request goes out, so that the
 * row shows it as collected at once; the answer then confirms the mark or takes it back. Rows are
 * reused for other tiers, so the answers work with the level they were given and look the tier up
 * anew.
 */
#include "SeasonRewardMilestoneItem.h"

#include "engine/core/PerRun.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/RewardPopup.h"
#include "game/leagues/challenges/ChallengesManager.h"

#include <algorithm>
#include <set>

using namespace engine;

REGISTER_COMPONENT(SeasonRewardMilestoneItem)

namespace {

using TierProgress = FetchUsersSeasonProgressionMilestone;

// The pointer leads into the current progression, so it should not be kept until an answer comes;
// both answers call this again. Null means no progression or no such level.
TierProgress* FindProgress(int level) {
    auto& season = BackendDataManager::instance->usersSeasonProgression;
    if (!season) return nullptr;
    auto& tiers = season->data.milestone_details.milestones;
    const auto found = std::ranges::find(tiers, level, &TierProgress::level);
    return found == tiers.end() ? nullptr : &*found;
}

// Returns a reference, since claims write the flag as well as read it.
bool& FindClaim(TierProgress& tier, bool isPremium) {
    return isPremium ? tier.can_claim_premium_reward : tier.can_claim_base_reward;
}

// Claims without an answer yet. A progression that was asked for before them still offers their rewards.
struct OpenClaims {
    std::set<std::pair<int, bool>> tiers; // level, and whether it is the pass's reward
};
// Shared by all rows, so a tier keeps its mark when another row shows it.
auto& ClaimedNow() { return OfThisRun<OpenClaims>().tiers; }

void ShowClaimed(const RewardItem& reward, bool isPremium) {
    RewardPopup::Show(reward, 1, !isPremium);
    ChallengesManager::CountInMenu(CHALLENGE_ID::CLAIM_ANY_REWARD_X_TIMES_FROM_Y);
    AnalyticsCommonData gain(reward);
    AnalyticsHandlerHelper::Earn_Inventory_Item(isPremium ? "Season Pass Reward" : "Non Season Pass Reward", &gain);
    AnalyticsHandlerHelper::Season_Tierup_Reward(&gain);
}

} // namespace

void SeasonRewardMilestoneItem::SetItem(int index, const Milestone& milestone, const TierProgress& milestoneProgress,
                                        std::function<void()> onSuccessClaim) {
    m_OnSuccessClaim = std::move(onSuccessClaim);
    milestoneLevel = milestone.level;
    // The label counts from 1 by list position, while claims use the milestone's own level.
    tearNumb_Text->SetText(std::to_string(index + 1));
    m_disc->m_look = milestoneProgress.is_completed ? "goDisc" : "darkDisc";
    NonPassReward->Show(milestone.base_reward.reward_items);
    PassReward->Show(milestone.season_pass_reward.reward_items);
    ShowClaims(milestoneProgress);
}

void SeasonRewardMilestoneItem::ShowClaims(const TierProgress& progress) {
    const bool hasPass = BackendDataManager::instance->playerProfileData.data.has_season_pass;
    const bool isDone = progress.is_completed;
    // The open claims overrule the progression, which may be older than they are.
    const bool isFreeOpen = progress.can_claim_base_reward && !ClaimedNow().contains({progress.level, false}),
               isPassOpen = progress.can_claim_premium_reward && !ClaimedNow().contains({progress.level, true});
    // A completed tier shows either the button or the sign, and an open claim already counts as
    // collected. Without the pass its side shows neither of them, just the lock.
    nonPassClaim->SetActive(isDone && isFreeOpen);
    NonPassCollectedSign->SetActive(isDone && !isFreeOpen);
    passClaim->SetActive(hasPass && isDone && isPassOpen);
    PassCollectedSign->SetActive(hasPass && isDone && !isPassOpen);
    lockIcon->SetActive(!hasPass);
}

void SeasonRewardMilestoneItem::GoldPassItemClaimClicked() { Claim(true); }
void SeasonRewardMilestoneItem::NonGoldPassItemClaimClicked() { Claim(false); }

// Counts as claimed until the server refuses, so that no second press asks again. The row may show another tier, or be
// gone, when the answer comes.
void SeasonRewardMilestoneItem::Claim(bool isPremium) {
    const auto& season = BackendDataManager::instance->seasonStaticData;
    TierProgress* progress = FindProgress(milestoneLevel);
    if (!season || !progress || !FindClaim(*progress, isPremium)) return;
    const int level = milestoneLevel;
    const auto tier = std::ranges::find(season->data.milestones, level, &Milestone::level);
    if (tier == season->data.milestones.end()) return;
    // The insert fails if the same claim is still open, and then no second request is sent. Free
    // and pass reward of one level are separate entries.
    if (!ClaimedNow().insert({level, isPremium}).second) return;
    // Cleared in the shared data too, so that whatever looks for waiting rewards passes over this
    // one.
    FindClaim(*progress, isPremium) = false;
    ShowClaims(*progress);

    const RewardItem& reward = isPremium ? tier->season_pass_reward.reward_items : tier->base_reward.reward_items;
    // Holds copies of the reward and the callback and does not use the row, so the popup comes
    // even if the row is gone. The flag is cleared once more because a progression fetched in
    // between may have set it again. The callback may be empty, as it is by default.
    const auto onClaimed = [level, reward, isPremium, then = m_OnSuccessClaim] {
        ClaimedNow().erase({level, isPremium});
        if (TierProgress* now = FindProgress(level)) FindClaim(*now, isPremium) = false;
        ShowClaimed(reward, isPremium);
        if (then) then();
    };
    // This part does use the row, hence the check that it is still alive and still shows the same
    // level.
    auto showAgain = IfAlive(this, [this, level] {
        const TierProgress* now = FindProgress(level);
        if (now && level == milestoneLevel) ShowClaims(*now);
    });
    const auto onRefused = [level, isPremium, showAgain](int code) mutable {
        ClaimedNow().erase({level, isPremium});
        // The reward is gone on the server as well, so the flag stays cleared and the row goes on
        // showing it as collected.
        if (code == OzyX::ResopnseCode::ERR_REWARD_ALREADY_CLAIMED) return;
        // Any other refusal offers the reward again. The entry has left the set by now, or the
        // redraw would still hide the button.
        if (TierProgress* refused = FindProgress(level)) FindClaim(*refused, isPremium) = true;
        showAgain();
    };
    OzyXManager::instance->ClaimMilestoneRewards(season->data.id, std::to_string(level), isPremium ? "premium" : "base",
                                                 onClaimed, onRefused);
}
