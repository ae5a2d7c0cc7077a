#include "PlayerLevelProgression.h"

#include <algorithm>

const RewardItem* PlayerProgressionData::GetRewardItem(int a_level) const {
    const auto it = std::ranges::find(level_up_reward, a_level, &LevelUpReward::user_level);
    return it != level_up_reward.end() && it->base_reward ? &it->base_reward->reward_items : nullptr;
}

const ProgressionData* PlayerProgressionData::FindLevel(int level) const {
    if (level < 1 || level > std::ssize(progression_data)) return nullptr;
    return &progression_data[static_cast<std::size_t>(level) - 1];
}
