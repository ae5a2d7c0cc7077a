#pragma once
// The reward of each tutorial stage. The last entry's stage ends the tutorial.
#include "game/content/StaticFile.h"
#include "game/economy/RewardItem.h"

struct FTUEStageRewardData {
    int stage = 0;
    std::optional<RewardItem> reward_items;
    FIELDS(stage, reward_items)
};

using FTUERewardStaticData = StaticFile<std::vector<FTUEStageRewardData>>;
