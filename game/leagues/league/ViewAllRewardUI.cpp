/*
 * Builds the trophy road anew whenever the screen is enabled: a start card for a tier, then the
 * cards of its milestones, all kept in one list in road order. Searches through that list find the
 * first reward that can be collected or, without one, the next goal, and the view scrolls there
 * after a delay. A claimed card calls back, and the screen then goes on to the next waiting reward
 * or leaves. Frame by frame, the places of the tier cards decide which tier the fixed header
 * shows.
 */
#include "ViewAllRewardUI.h"

#include "AllLeagueRewardItem.h"
#include "LeagueEmblem.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ViewAllRewardUI)

void ViewAllRewardUI::OnEnable() {
    // Comes first, as FindWaiting and ScrollToFocus search the cards that it creates.
    ShowRoad();
    // Players who were sent here take their rewards first. It can be closed without any, or when one is refused.
    const bool isLed = previousScreen == eScreens::PVPScreen || previousScreen == eScreens::SuperStarUnlockScreen;
    m_crossButton->SetActive(!isLed || !FindWaiting());
    Invoke(&ViewAllRewardUI::ScrollToFocus, autoScrollToFocusItemDelay);
}

void ViewAllRewardUI::ShowRoad() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int trophies = BackendDataManager::GetScores().TROPHY;
    // The larger of the present trophies and the milestone score: 900 trophies with a score of
    // 1200 give 1200.
    const int most = std::max(trophies, league.m_myLeagueProgression.user_milestone.current_score);
    Object& road = rewardsContentPanel->GetObject();
    // The screen can be enabled again, so the old cards and both lists go first, or a second road
    // would follow the first.
    GetWorld().DestroyChildren(road);
    m_places.clear();
    m_tiers.clear();
    // The returned reference is to the card itself, not to its slot in the list, so it stays valid
    // while m_places grows.
    const auto add = [&](const char* prefab) -> AllLeagueRewardItem& {
        m_places.emplace_back(GetWorld().Instantiate(FindTemplate(prefab), &road)->Get<AllLeagueRewardItem>());
        return *m_places.back();
    };
    // Null for the first tier, which has none before it.
    const LeagueSystemManager::Tier* previous = nullptr;
    for (const auto& tier : league.GetCurrentLeagueItemList()) {
        AllLeagueRewardItem& start = add("Prefabs/LeagueRoadTier");
        start.ShowTier(tier, previous, most);
        m_tiers.push_back({&start, tier.tier_no});
        for (const auto* milestone : league.GetPerticulerTierMilestoneReward(tier.tier_no)) {
            AllLeagueRewardItem& item = add("Prefabs/LeagueRoadMilestone");
            // The first callback goes on along the road after a claim; the second gives back the
            // cross button, so that a led player is not held here.
            item.GetObject().m_name = "Milestone" + std::to_string(milestone->level);
            item.ShowMilestone(*milestone, IfAlive(this, [this] { ItemClaimed(); }),
                               IfAlive(this, [this] { m_crossButton->SetActive(true); }));
        }
        previous = &tier;
    }
    // Needs a loop of its own: a card is given its successor, which did not exist yet while the
    // road was built. The last card gets null.
    const int goal = league.m_myLeagueProgression.user_state.claimed_reward;
    for (std::size_t i = 0; i < m_places.size(); ++i)
        m_places[i]->ShowProgress(trophies, goal, i + 1 < m_places.size() ? m_places[i + 1].Get() : nullptr);
}

// The first in road order, or null when nothing can be collected.
AllLeagueRewardItem* ViewAllRewardUI::FindWaiting() const {
    const auto found = std::ranges::find_if(m_places, [](const auto& item) { return item->CanCollect(); });
    return found == m_places.end() ? nullptr : found->Get();
}

// A card that needs exactly the present trophies counts as reached: with 500 trophies and cards at
// 400, 500 and 600 the goal is 600. Past the end it is the last card, and null only on an empty
// road.
AllLeagueRewardItem* ViewAllRewardUI::FindNextGoal() const {
    const int trophies = BackendDataManager::GetScores().TROPHY;
    const auto found =
        std::ranges::find_if(m_places, [&](const auto& item) { return item->GetRequiredTrophies() > trophies; });
    return found != m_places.end() ? found->Get() : m_places.empty() ? nullptr : m_places.back().Get();
}

void ViewAllRewardUI::ScrollToFocus() {
    const AllLeagueRewardItem* waiting = FindWaiting();
    const AllLeagueRewardItem* focus = waiting ? waiting : FindNextGoal();
    if (focus) rewardsScrollView->ScrollTo(*focus->GetObject().Get<Rect>());
}

// The claimed card must no longer report that it can be collected, or the search would find it
// again and the screen would not close.
void ViewAllRewardUI::ItemClaimed() {
    if (ScreenController::Instance->GetCurrentScreen() != this) return; // the player left before the answer came
    if (FindWaiting()) Invoke(&ViewAllRewardUI::ScrollToFocus, autoScrollToFocusItemDelay);
    else hideAllReward();
}

void ViewAllRewardUI::hideAllReward() { ScreenController::Instance->OnBackKey(); }

// The sign of a tier whose beginning leaves the view moves into the header.
void ViewAllRewardUI::OnLateFrame() {
    const float edge = rewardsScrollView->GetObject().Get<Rect>()->GetWorldBox().low.x;
    // Ends as the last tier that begins left of the edge: with the edge at 0 and tiers at -900,
    // -200 and 400 it is the second.
    const TierPlace* out = nullptr;
    for (const TierPlace& tier : m_tiers)
        if (tier.item->GetObject().Get<Rect>()->GetWorldBox().low.x < edge) out = &tier;
    // The other signs are switched on again here, so a sign returns to its place when the player
    // scrolls back.
    for (const TierPlace& tier : m_tiers) tier.item->leagueImage->GetObject().GetParent()->SetActive(&tier != out);
    LeagueFixedItem->SetActive(out != nullptr);
    const int tierNo = out ? out->tierNo : 0;
    // The exchange stands first so that the number is stored even when the header is hidden, as 0.
    // Emblem and name are then set only when another tier moves in.
    if (tierNo == std::exchange(m_shownTier, tierNo) || !out) return;
    m_fixedEmblem->Show(tierNo);
    m_fixedName->SetTerm(out->item->leagueName_Text->m_term);
}
