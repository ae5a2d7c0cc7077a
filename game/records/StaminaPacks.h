#pragma once
// The stamina pack file.
#include "GameItem.h"
#include "StaticFile.h"
#include "engine/core/Json.h"

namespace ApiResponse {

struct Stamina_Data_Object {
    std::string pack_id;
    std::string item_code; // also the pack's text key and the key of its badge count
    std::string display_name;
    std::string item_description;
    engine::JsonText image_url;
    int stackable_max_units = 0;
    std::vector<GameItem> decomposition_cost;
    int refill_count = 0; // the stamina that one pack restores
    FIELDS(pack_id, item_code, display_name, item_description, image_url, stackable_max_units, decomposition_cost,
           refill_count)
};

struct Stamina_Data {
    std::vector<Stamina_Data_Object> stamina_packs;
    FIELDS(stamina_packs)
};

using VaskStaminaData = StaticFile<Stamina_Data>;

} // namespace ApiResponse
