#pragma once
// The experience range of each player level, and the reward for reaching it.
#include "RewardItem.h"
#include "StaticFile.h"

struct ProgressionData {
    int level = 0;
    int min_score = 0; // experience at which the level starts and ends
    int max_score = 0;
    std::string scoring_param;
    FIELDS(level, min_score, max_score, scoring_param)
};

struct LevelUpReward {
    int level = 0;
    std::optional<BaseReward> base_reward;
    int user_level = 0; // the player level that gives the reward
    FIELDS(level, base_reward, user_level)
};

struct PlayerProgressionData {
    std::vector<ProgressionData> progression_data; // from level 1, without gaps
    std::vector<LevelUpReward> level_up_reward;
    FIELDS(progression_data, level_up_reward)

    const RewardItem* GetRewardItem(int a_level) const; // none where the level gives none
    const ProgressionData* FindLevel(int level) const;  // none beyond the table
};

using PlayerLevelProgressionStaticData = StaticFile<PlayerProgressionData>;
