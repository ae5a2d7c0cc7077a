#pragma once
// The single things that a reward is made of, in the order in which they are shown.
#include "game/content/TextureTypes.h"
#include "game/records/RewardItem.h"

struct ShownReward {
    std::string id;
    int units = 0;
    TextureTypes kind = TextureTypes::None;
};
std::vector<ShownReward> ListRewards(const RewardItem& reward, int multiplier = 1); // race cases last, never multiplied
// The best of them, where there is room for one: a superstar rather than coins. None for an empty reward.
std::optional<ShownReward> FindBest(const RewardItem& reward);
std::string GetItemName(const std::string& id);   // for players
std::string GetItemNote(const ShownReward& item); // its name, and what it is for
