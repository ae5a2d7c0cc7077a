#pragma once
// The currency file: every currency id of the game, by kind.
#include "StaticFile.h"

#include <vector>

namespace ApiResponse {

struct GameItemIdJson {
    std::string id;
    FIELDS(id)
};

struct CurrencyData {
    std::vector<GameItemIdJson> enhancers;
    std::vector<GameItemIdJson> training_cards;
    std::vector<GameItemIdJson> upgrade_metals;
    std::vector<GameItemIdJson> others;
    std::vector<GameItemIdJson> race_keys;
    FIELDS(enhancers, training_cards, upgrade_metals, others, race_keys)
};

using CurrencyDataJson = StaticFile<CurrencyData>;

} // namespace ApiResponse
