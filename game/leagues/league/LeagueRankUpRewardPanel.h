#pragma once
// All leagues with their rewards, over the league's screen.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class RowList;
}

class LeagueRankUpRewardPanel : public engine::Component {
public:
    engine::Ref<engine::RowList> leagueRewardsItemParent;
    FIELDS(leagueRewardsItemParent)
    HANDLERS(hideViewAllLeagueReward)

    void showViewAllLeagueReward(int tierNo); // scrolls to that tier
    void hideViewAllLeagueReward();
};
