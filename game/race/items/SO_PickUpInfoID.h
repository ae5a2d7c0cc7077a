#pragma once
// The pick-ups of a race: assets/VehicleScriptableDataDifficulty/Z_PickUp_Obs_IDs/<id>.json.
#include "engine/core/Fields.h"

struct SO_PickUpInfoID {
    FIELDS()
};
