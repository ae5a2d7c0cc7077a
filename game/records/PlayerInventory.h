#pragma once
// The player's superstars and stamina packs: the inventory reply, and a part of the profile.
#include "ResponseStatus.h"
#include "SuperStarDetails.h"

struct Stamina {
    std::string item_id; // the pack's id
    std::string item_code;
    std::string item_class;
    int units = 0;
    FIELDS(item_id, item_code, item_class, units)
};

struct SuperStar {
    std::vector<SuperStarDetails> _SuperStarDetails;
    FIELDS(_SuperStarDetails)
};

struct InventoryData {
    std::string user_id;
    std::vector<SuperStarDetails> owned_items;
    int seconds_to_rest = 0; // until stamina and bikes recover a little; 0: all are fit
    FIELDS(user_id, owned_items, seconds_to_rest)
};

struct PlayerInventory {
    std::vector<Stamina> stamina;
    ApiResponse::ResponseStatus status;
    std::optional<InventoryData> data;
    SuperStar superStar; // filled from data.owned_items when the reply arrives
    FIELDS(stamina, status, data, superStar)
};
