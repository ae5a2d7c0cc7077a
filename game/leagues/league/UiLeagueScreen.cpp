#include "UiLeagueScreen.h"

#include "LeagueItem.h"
#include "LeagueLeaderboardItem.h"
#include "LeagueRewardItem.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/RewardList.h"
#include "game/leagues/LeagueEmblem.h"
#include "game/shell/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiLeagueScreen)

namespace {

constexpr float FirstReward = 100, RewardStep = 210; // where the rewards stand along their bar

// Of the bar that ends between the milestone that comes next and the one before it.
float GetBarLength(const std::vector<LeagueSystemManager::Milestone>& road, std::size_t next, int trophies) {
    const int start = next > 0 ? road[next - 1].flags : 0;
    const float part = static_cast<float>(trophies - start) / static_cast<float>(std::max(road[next].flags - start, 1));
    if (next == 0) return part * FirstReward;
    return FirstReward + (static_cast<float>(next - 1) + std::min(part, 1.0f)) * RewardStep;
}

} // namespace

// The league may come later than its screen.
void UiLeagueScreen::OnEnable() {
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &UiLeagueScreen::Show);
    OpenLeaderboard(false);
    Show();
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
        GetWorld()
            .Instantiate(FindTemplate("Prefabs/LeagueItem"), &leagueItemParent->GetObject())
            ->Get<LeagueItem>()
            ->SetLeagueItem(tiers[i], i > 0 ? &tiers[i - 1] : nullptr, isCurrent);
    }
    prevLeagueIcon->Show(own);
    nextLeagueIcon->Show(league.GetTier(own + 1) ? own + 1 : own); // nothing lies above the top
}

void UiLeagueScreen::showLeagueReward() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const auto& road = league.m_myLeagueTier.milestones;
    const int trophies = BackendDataManager::GetScores().TROPHY;
    GetWorld().DestroyChildren(rewardItemParent->GetObject());
    progressBar->GetObject().SetActive(!road.empty());
    if (road.empty()) return;
    const auto next = std::ranges::find_if(road, [&](const auto& each) { return trophies < each.flags; });
    m_nextReward = std::min(static_cast<std::size_t>(next - road.begin()), road.size() - 1);
    progressBar->m_size.x = GetBarLength(road, m_nextReward, trophies);
    for (const auto& milestone : road) {
        const auto* own = league.GetOwnMilestone(milestone.level);
        const bool isCollected = own && own->is_completed && !own->can_claim_base_reward;
        for (const ShownReward& reward : ListRewards(milestone.base_reward.reward_items))
            GetWorld()
                .Instantiate(FindTemplate("Prefabs/LeagueRewardItem"), &rewardItemParent->GetObject())
                ->Get<LeagueRewardItem>()
                ->Show(reward, milestone.flags, isCollected);
    }
}

void UiLeagueScreen::ShowNextMilestone() {
    const int trophies = BackendDataManager::GetScores().TROPHY, next = LeagueSystemManager::Instance().GetNextTrophy();
    m_trophyTxt->SetText(std::to_string(trophies) + "/" + std::to_string(next));
    m_milestoneBar->m_fill = next > 0 ? Clamp01(static_cast<float>(trophies) / static_cast<float>(next)) : 0;
}

void UiLeagueScreen::ScrollToPlayer() {
    const auto centre = [](ScrollView& view, const Rect& parent, std::size_t place) {
        Object& list = parent.GetObject();
        if (place < list.GetChildCount()) view.ScrollTo(*list.GetChild(place).Get<Rect>());
    };
    centre(*m_scrollSnapRect, *leagueItemParent, m_currentTierIndex);
    centre(*m_rewardScroll, *rewardItemParent, m_nextReward);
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

void UiLeagueScreen::OpenLeaderboard(bool isOn) {
    m_Leaderboard->SetActive(isOn);
    m_ignoreDeviceBackKey = isOn;
}

void UiLeagueScreen::OnLeaderboardClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Leaderboard");
    OpenLeaderboard(true);
    leaderBoardItemParent->ShowRow(std::max(LeagueSystemManager::Instance().m_myLeaderBoard.local.rank - 1, 0));
}

void UiLeagueScreen::OnLeaderboardCloseClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Leaderboard Close");
    OpenLeaderboard(false);
}

bool UiLeagueScreen::OnBackKey() {
    if (!m_Leaderboard->IsActive()) return false;
    OpenLeaderboard(false);
    return true;
}

void UiLeagueScreen::OnViewAllRewardClick() {
    AnalyticsHandlerHelper::Button_Clicked("View All");
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::LeagueRewardsScreen);
}
