#pragma once
// The ranking by trophies, with the player's own row. "Prefabs/Leaderboard" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class RowList;
}

class LeagueLeaderboardItem;

class LeaderboardList : public engine::Component {
public:
    engine::Ref<engine::RowList> leaderBoardItemParent;
    engine::Ref<LeagueLeaderboardItem> m_LeagueItemMyRank; // always in sight
    FIELDS(leaderBoardItemParent, m_LeagueItemMyRank)

    void OnEnable() override;

private:
    void Refresh();
    void ShowOwn();
};
