#pragma once
// An amount of one item: in rewards, wallets, costs and request bodies.
#include "engine/core/Fields.h"

#include <string>

struct GameItem {
    std::string id;
    int units = 0;
    FIELDS(id, units)
};
