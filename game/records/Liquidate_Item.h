#pragma once
// A granted item that the player already had, and what it was turned into.
#include "GameItem.h"

#include <vector>

struct Liquidate_Item {
    std::string item_id;
    int units = 0;
    std::vector<GameItem> liquidated_to;
    FIELDS(item_id, units, liquidated_to)
};
