/*
 * Lists the riders of the player's league and marks the player's own row. OnEnable first shows the
 * board already held, then loads it anew and shows it again. Refresh rebuilds the rows from
 * LeagueSystemManager, and ShowOwn also scrolls to the player.
 */
#include "LeaderboardList.h"

#include "LeagueLeaderboardItem.h"
#include "LeagueSystemManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/backend/BackendDataManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(LeaderboardList)

void LeaderboardList::OnEnable() {
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &LeaderboardList::Refresh);
    ShowOwn();
    LeagueSystemManager::Instance().LoadLeaderboard(IfAlive(this, [this] { ShowOwn(); }));
}

void LeaderboardList::ShowOwn() {
    Refresh();
    // Ranks start at 1 and rows at 0, so rank 7 scrolls to row 6; a rank of 0 stays at the top.
    leaderBoardItemParent->ShowRow(std::max(LeagueSystemManager::Instance().m_myLeaderBoard.local.rank - 1, 0));
}

// A player below the listed riders gets a row after them.
void LeaderboardList::Refresh() {
    const auto& [own, listed] = LeagueSystemManager::Instance().m_myLeaderBoard;
    struct Row {
        int rank, score;
        std::string name;
    };
    std::vector<Row> rows;
    for (const auto& each : listed) rows.push_back({each.rank, each.score, each.attrib.username});
    // With 100 listed riders, a player ranked 120 is added as row 101.
    if (std::ssize(rows) < own.rank && BackendDataManager::instance)
        rows.push_back({own.rank, own.score, BackendDataManager::instance->playerProfileData.data.username});
    const auto mine = std::ranges::find(rows, own.rank, &Row::rank);
    m_LeagueItemMyRank->GetObject().SetActive(mine != rows.end());
    if (mine != rows.end()) m_LeagueItemMyRank->setItem("ownRow", mine->rank, mine->name, mine->score);
    // Taken before the rows are moved into the callback, which leaves `rows` without dependable
    // contents.
    const int count = static_cast<int>(rows.size());
    leaderBoardItemParent->m_fill = [rows = std::move(rows), rank = own.rank](Object& row, int index) {
        const Row& each = rows[static_cast<std::size_t>(index)];
        const char* look = each.rank == rank ? "ownRow" : index % 2 == 0 ? "row" : "stripeRow";
        row.Get<LeagueLeaderboardItem>()->setItem(look, each.rank, each.name, each.score);
    };
    leaderBoardItemParent->SetRowCount(count);
}
