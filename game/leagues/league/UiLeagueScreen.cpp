#include "UiLeagueScreen.h"

#include "LeagueEmblem.h"
#include "LeagueItem.h"
#include "LeagueRankUpRewardPanel.h"
#include "LeagueRewardStrip.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(UiLeagueScreen)

// The league's data may come later than the screen.
void UiLeagueScreen::OnEnable() {
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &UiLeagueScreen::Show);
    Uncover();
    Show();
}

void UiLeagueScreen::Show() {
    ShowLeagueTeirs();
    showLeagueReward();
    ShowNextMilestone();
    Invoke(&UiLeagueScreen::ScrollToPlayer, 0.1); // once the layout has placed them
}

void UiLeagueScreen::ShowLeagueTeirs() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto& tiers = league.GetCurrentLeagueItemList();
    const int own = league.m_myLeagueProgression.user_state.tier_no;
    GetWorld().DestroyChildren(leagueItemParent->GetObject());
    m_currentTierIndex = 0;
    for (std::size_t i = 0; i < tiers.size(); ++i) {
        const bool isCurrent = tiers[i].tier_no == own;
        if (isCurrent) m_currentTierIndex = i;
        LeagueItem& item = *GetWorld()
                                .Instantiate(FindTemplate("Prefabs/LeagueItem"), &leagueItemParent->GetObject())
                                ->Get<LeagueItem>();
        item.GetObject().m_name = "Tier" + std::to_string(tiers[i].tier_no);
        item.SetLeagueItem(tiers[i], i > 0 ? &tiers[i - 1] : nullptr, isCurrent);
        item.m_onTap = [this, tierNo = tiers[i].tier_no] { m_leagueRewards->showViewAllLeagueReward(tierNo); };
    }
    prevLeagueIcon->Show(own);
    nextLeagueIcon->Show(league.GetTier(own + 1) ? own + 1 : own); // nothing lies above the top
}

void UiLeagueScreen::showLeagueReward() {
    std::vector<const LeagueSystemManager::Milestone*> road;
    for (const auto& each : LeagueSystemManager::Instance().m_myLeagueTier.milestones) road.push_back(&each);
    m_rewards->Show(road);
    m_badge->SetActive(LeagueSystemManager::Instance().IsRewardWaiting());
}

void UiLeagueScreen::ShowNextMilestone() {
    const int trophies = BackendDataManager::GetScores().TROPHY, next = LeagueSystemManager::Instance().GetNextTrophy();
    m_next->SetActive(trophies < next);
    m_trophyTxt->SetText(std::to_string(trophies) + "/" + std::to_string(next));
    m_milestoneBar->m_fill = next > 0 ? Clamp01(static_cast<float>(trophies) / static_cast<float>(next)) : 0;
}

void UiLeagueScreen::ScrollToPlayer() {
    Object& tiers = leagueItemParent->GetObject();
    if (m_currentTierIndex < tiers.GetChildCount())
        m_scrollSnapRect->ScrollTo(*tiers.GetChild(m_currentTierIndex).Get<Rect>());
}

void UiLeagueScreen::OnLeaderboardClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Leaderboard");
    m_Leaderboard->SetActive(true);
}

void UiLeagueScreen::OnLeaderboardCloseClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Leaderboard Close");
    m_Leaderboard->SetActive(false);
}

bool UiLeagueScreen::Uncover() {
    Object& rewards = m_leagueRewards->GetObject();
    const bool isCovered = m_Leaderboard->IsActive() || rewards.IsActive();
    m_Leaderboard->SetActive(false);
    rewards.SetActive(false);
    return isCovered;
}

bool UiLeagueScreen::OnBackKey() { return Uncover() || ScreenController::Instance->OnBackKey(); }

void UiLeagueScreen::OnViewAllRewardClick() {
    AnalyticsHandlerHelper::Button_Clicked("View All");
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::LeagueRewardsScreen);
}
