#include "UiLeagueScreen.h"

#include "LeagueItem.h"
#include "LeagueLeaderboardItem.h"
#include "LeagueRankUpRewardPanel.h"
#include "LeagueRewardStrip.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/leagues/LeagueEmblem.h"
#include "game/shell/SceneController.h"
#include "game/shell/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiLeagueScreen)

// The league may come later than its screen.
void UiLeagueScreen::OnEnable() {
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &UiLeagueScreen::Show);
    Uncover();
    Show();
    LeagueSystemManager::Instance().LoadLeaderboard(IfAlive(this, [this] { showLeaderBoardItems(); }));
}

void UiLeagueScreen::Show() {
    ShowLeagueTeirs();
    showLeagueReward();
    ShowNextMilestone();
    showLeaderBoardItems();
    Invoke(&UiLeagueScreen::ScrollToPlayer, 0.1); // once all have their places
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
}

void UiLeagueScreen::ShowNextMilestone() {
    const int trophies = BackendDataManager::GetScores().TROPHY, next = LeagueSystemManager::Instance().GetNextTrophy();
    m_trophyTxt->SetText(std::to_string(trophies) + "/" + std::to_string(next));
    m_milestoneBar->m_fill = next > 0 ? Clamp01(static_cast<float>(trophies) / static_cast<float>(next)) : 0;
}

void UiLeagueScreen::ScrollToPlayer() {
    Object& tiers = leagueItemParent->GetObject();
    if (m_currentTierIndex < tiers.GetChildCount())
        m_scrollSnapRect->ScrollTo(*tiers.GetChild(m_currentTierIndex).Get<Rect>());
}

// A player below the listed riders gets a row after them.
void UiLeagueScreen::showLeaderBoardItems() {
    const auto& [own, listed] = LeagueSystemManager::Instance().m_myLeaderBoard;
    struct Row {
        int rank, score;
        std::string name;
    };
    std::vector<Row> rows;
    for (const auto& each : listed) rows.push_back({each.rank, each.score, each.attrib.username});
    if (std::ssize(rows) < own.rank && BackendDataManager::instance)
        rows.push_back({own.rank, own.score, BackendDataManager::instance->playerProfileData.data.username});
    const auto mine = std::ranges::find(rows, own.rank, &Row::rank);
    m_LeagueItemMyRank->GetObject().SetActive(mine != rows.end());
    if (mine != rows.end()) m_LeagueItemMyRank->setItem("ownRow", mine->rank, mine->name, mine->score);
    const int count = static_cast<int>(rows.size());
    leaderBoardItemParent->m_fill = [rows = std::move(rows), rank = own.rank](Object& row, int index) {
        const Row& each = rows[static_cast<std::size_t>(index)];
        const char* look = each.rank == rank ? "ownRow" : index % 2 == 0 ? "row" : "stripeRow";
        row.Get<LeagueLeaderboardItem>()->setItem(look, each.rank, each.name, each.score);
    };
    leaderBoardItemParent->SetRowCount(count);
}

void UiLeagueScreen::OnLeaderboardClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Leaderboard");
    m_Leaderboard->SetActive(true);
    leaderBoardItemParent->ShowRow(std::max(LeagueSystemManager::Instance().m_myLeaderBoard.local.rank - 1, 0));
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
