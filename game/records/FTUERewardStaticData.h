#pragma once
// The reward of each tutorial stage. The last entry's stage ends the tutorial.
#include "RewardItem.h"
#include "StaticFile.h"

struct FTUEStageRewardData {
    int stage = 0;
    std::optional<RewardItem> reward_items;
    FIELDS(stage, reward_items)
};

using FTUERewardStaticData = StaticFile<std::vector<FTUEStageRewardData>>;
