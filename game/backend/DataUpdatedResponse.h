#pragma once
// The state that a reply has changed. What is absent has not changed.
#include "game/content/GameItem.h"
#include "game/economy/Liquidate_Item.h"
#include "game/economy/RaceChestQueue.h"
#include "game/progression/LevelUp.h"
#include "game/progression/PlayerLevelDetails.h"
#include "game/progression/SuperStarDetails.h"

namespace ApiResponse {

struct UpdatedWallet {
    std::optional<std::vector<GameItem>> currencies;
    FIELDS(currencies)
};

struct DataUpdatedResponse {
    std::optional<UpdatedWallet> updated_wallet;
    std::optional<std::vector<SuperStarDetails>> updated_items;
    std::optional<PlayerLevelDetails> updated_score;
    std::optional<std::vector<RaceChestQueue>> lootbox; // granted chests
    int updated_energy = 0;
    FIELDS(updated_wallet, updated_items, updated_score, lootbox, updated_energy)
};

} // namespace ApiResponse

// The "other_updates" part of many replies.
struct OtherApiUpdates {
    std::optional<std::vector<Liquidate_Item>> liquidate;
    std::optional<std::vector<LevelUp>> level_up;
    FIELDS(liquidate, level_up)
};
