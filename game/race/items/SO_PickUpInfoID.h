#pragma once
// The pick-ups of a race: assets/VehicleScriptableDataDifficulty/Z_PickUp_Obs_IDs/<id>.json.
#include "PickUps.h"
#include "engine/core/Fields.h"

#include <vector>

// Pick-ups of one kind in a row. Places are told as in a track's own file: metres along the road and to the right of
// its middle. From one to the next they move on by `gap` and aside by `step`.
struct PickUpRow {
    PICKUP_TYPE pickUpType = PICKUP_TYPE::eHealth;
    float pickUpValue = 30, pickUpRegenTime = 0; // see PickupValues
    float at = 0, right = 0;
    int count = 1;
    float gap = 0, step = 0;
    FIELDS(pickUpType, pickUpValue, pickUpRegenTime, at, right, count, gap, step)
};

struct SO_PickUpInfoID {
    std::vector<PickUpRow> pickups;
    FIELDS(pickups)
};
