#pragma once
// The bike repair file: by star level and band of bike health, what a full repair costs and how the bike performs.
#include "StaticFile.h"

#include <vector>

namespace ApiResponse {

struct FullRepairCost {
    std::string id;
    int units = 0;
    FIELDS(id, units)
};

struct RepairData {
    int min_health = 0; // percent
    int max_health = 0;
    int acceleration = 0; // percent of the bike's full value, as the next two
    int top_speed = 0;
    int handling = 0;
    FullRepairCost full_repair_cost;
    FIELDS(min_health, max_health, acceleration, top_speed, handling, full_repair_cost)
};

struct BikeRepair {
    int star_level = 0;
    std::vector<RepairData> repair_data; // by ascending health
    FIELDS(star_level, repair_data)
};

struct Data {
    std::vector<BikeRepair> bike_repair;
    FIELDS(bike_repair)
};

using BRStatus = ResponseStatus;
using BikeRepairData = StaticFile<Data>;

} // namespace ApiResponse
