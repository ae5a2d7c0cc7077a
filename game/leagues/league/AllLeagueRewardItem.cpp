/*
 * Fills one place on the trophy road and handles the claim of a milestone's reward. ShowTier or
 * ShowMilestone sets the trophies needed, which ShowProgress then uses, so it has to come after
 * them. A tap asks the server through LeagueSystemManager; success leads to OnClaimed and the
 * reward popup, and a refusal makes the item collectable again.
 */
#include "AllLeagueRewardItem.h"

#include "LeagueEmblem.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/RewardPopup.h"
#include "game/leagues/challenges/ChallengesManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(AllLeagueRewardItem)

float GetPlaceFill(int trophies, int place, int nextPlace) {
    // With places at 100 and 200, 99 trophies give 0, 100 give a half, 149 give three quarters,
    // and 150 or more give 1.
    if (trophies < place) return 0;
    if (trophies >= nextPlace) return 1;
    if (trophies == place) return 0.5f;
    return 2 * (trophies - place) < nextPlace - place ? 0.75f : 1;
}

void AllLeagueRewardItem::ShowTier(const LeagueSystemManager::Tier& tier, const LeagueSystemManager::Tier* previous,
                                   int mostTrophies) {
    leagueImage->Show(tier.tier_no);
    leagueName_Text->SetTerm(tier.tier_name);
    // A tier begins where the one before it ends, so both the trophies and the reward come from
    // `previous`.
    ShowPlace(previous ? previous->promotion_threshold : 0,
              previous ? previous->promotion_reward.attribs.reward_items : RewardItem());
    requiredTrophies_Text->GetObject().GetParent()->SetActive(previous != nullptr);
    collectedIcon->SetActive(previous && mostTrophies >= m_requiredTrophies);
}

void AllLeagueRewardItem::ShowMilestone(const LeagueSystemManager::Milestone& milestone,
                                        std::function<void()> successfullyClaimed, std::function<void()> refused) {
    m_milestone = milestone;
    m_successfullyClaimed = std::move(successfullyClaimed);
    m_refused = std::move(refused);
    ShowPlace(milestone.flags, milestone.base_reward.reward_items);
    ShowState();
}

void AllLeagueRewardItem::ShowState() {
    const auto* own = LeagueSystemManager::Instance().GetOwnMilestone(m_milestone.level);
    // The player may have no record of this milestone; it then shows neither as collectable nor as
    // collected.
    const bool isReached = own && own->is_completed;
    SetCollectable(isReached && own->can_claim_base_reward);
    collectedIcon->SetActive(isReached && !own->can_claim_base_reward);
}

void AllLeagueRewardItem::ShowPlace(int trophies, const RewardItem& reward) {
    m_requiredTrophies = trophies;
    requiredTrophies_Text->SetText(std::to_string(trophies));
    rewardContainer->Show(reward);
}

void AllLeagueRewardItem::ShowProgress(int trophies, int goal, const AllLeagueRewardItem* next) {
    const float most = next ? 1 : 0.5f;
    // At the road's end the place is its own end, so reaching it fills the bar completely, and the
    // limit of a half cuts that back to the middle.
    const int end = next ? next->m_requiredTrophies : m_requiredTrophies;
    leagueBaseImage->m_fill = most;
    leagueProgressBar->m_fill = std::min(GetPlaceFill(trophies, m_requiredTrophies, end), most);
    maxleagueProgressBar->m_fill = std::min(GetPlaceFill(goal, m_requiredTrophies, end), most);
}

void AllLeagueRewardItem::SetCollectable(bool isOn) {
    m_canCollect = isOn;
    heighlightImage->SetActive(isOn);
    m_tap->SetInteractable(isOn); // Enter presses the first that can be claimed
}

void AllLeagueRewardItem::onClickTapToCollect() {
    if (!m_canCollect) return;
    ShowState(); // it may have come since the road was opened
    // The fresh state shows that there is nothing left to claim, so the owner is told without a
    // request or a popup.
    if (!m_canCollect) return m_successfullyClaimed();
    m_canCollect = false; // a second tap would be refused
    const auto onRefused = [this](int) {
        SetCollectable(true);
        m_refused();
    };
    // The answer may come after this item is gone; IfAlive keeps the callbacks from running on it
    // then.
    LeagueSystemManager::Instance().ClaimLeagueMilestoneReward(
        m_milestone.level, IfAlive(this, [this] { OnClaimed(); }), IfAlive(this, onRefused));
}

void AllLeagueRewardItem::OnClaimed() {
    SetCollectable(false);
    collectedIcon->SetActive(true);
    ChallengesManager::CountInMenu(CHALLENGE_ID::CLAIM_ANY_REWARD_X_TIMES_FROM_Y);
    RewardPopup::Show(m_milestone.base_reward.reward_items, 1, true,
                      IfAlive(this, [this] { m_successfullyClaimed(); }));
}
