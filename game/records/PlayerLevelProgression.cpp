#include "PlayerLevelProgression.h"

#include <algorithm>

const RewardItem* PlayerProgressionData::GetRewardItem(int a_level) const {
    const auto it = std::ranges::find(level_up_reward, a_level, &LevelUpReward::user_level);
    return it != level_up_reward.end() && it->base_reward ? &it->base_reward->reward_items : nullptr;
}
