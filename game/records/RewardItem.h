#pragma once
// What the player receives, anywhere in the game.
#include "GameItem.h"

#include <optional>
#include <vector>

// Some readers tell an absent list from an empty one; Items() reads both alike.
using ItemList = std::optional<std::vector<GameItem>>;
const std::vector<GameItem>& Items(const ItemList& list);

struct RewardItem {
    ItemList inventory; // superstars, stamina packs and others
    ItemList currency;
    ItemList energy;  // campaign energy
    ItemList lootbox; // race chests
    ItemList score;
    FIELDS(inventory, currency, energy, lootbox, score)
};

struct BaseReward {
    RewardItem reward_items;
    std::string title;
    std::string description;
    FIELDS(reward_items, title, description)
};
