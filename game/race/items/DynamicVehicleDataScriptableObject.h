#pragma once
// The traffic of a race: assets/VehicleScriptableDataDifficulty/Z_Dynamic_Obs_IDs/<id>.json.
#include "engine/core/Fields.h"

struct DynamicVehicleDataScriptableObject {
    FIELDS()
};
