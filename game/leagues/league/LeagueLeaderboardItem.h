#pragma once
// A rider's row of the leaderboard.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Shape;
} // namespace engine

class LeagueLeaderboardItem : public engine::Component {
public:
    engine::Ref<engine::Shape> BG;
    engine::Ref<engine::Label> rank_Text, playerName_Text, reward_Text;
    FIELDS(BG, rank_Text, playerName_Text, reward_Text)

    void setItem(const char* look, int rank, const std::string& name, int rewardvalue);
};
