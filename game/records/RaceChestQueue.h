#pragma once
// A chest in the player's queue, bought or granted.
#include "engine/core/Fields.h"

#include <string>

struct RaceChestQueue {
    std::string queue_id;
    std::string lootbox_id;
    std::string unlock_at;
    std::string credit_type; // "REWARD": granted by another feature
    bool is_ready = false;
    FIELDS(queue_id, lootbox_id, unlock_at, credit_type, is_ready)
};
