#pragma once
// A league tier and the rewards on its part of the trophy road.
#include "LeagueSystemManager.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class LeagueEmblem;
class RewardRow;

class LeagueWithRewardsItem : public engine::Component {
public:
    engine::Ref<LeagueEmblem> leagueIcon;
    engine::Ref<engine::Label> leagueName_Text;
    engine::Ref<RewardRow> leagueRewardItemParent;
    FIELDS(leagueIcon, leagueName_Text, leagueRewardItemParent)

    void setLeagueItem(const LeagueSystemManager::Tier& tier);
};
