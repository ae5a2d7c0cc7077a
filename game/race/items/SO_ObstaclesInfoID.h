#pragma once
// The obstacles and ramps of a race: assets/VehicleScriptableDataDifficulty/Z_Static_Obs_IDs/<id>.json.
#include "engine/core/Fields.h"

#include <string>
#include <vector>

// Things of one type in a row. Places are told as in a track's own file: metres along the road and to the right of its
// middle. From one to the next they move on by `gap` and aside by `step`.
struct ObstacleRow {
    std::string what; // "FLY_TRAFIC_CONE", or "RAMP"
    float at = 0, right = 0;
    int count = 1;
    float gap = 0, step = 0;
    float turn = 0; // degrees from the way ahead to the right
    float size = 1;
    FIELDS(what, at, right, count, gap, step, turn, size)
};

struct SO_ObstaclesInfoID {
    std::string more{};               // the lighter set that this one adds to
    int obstaclePlacementOffset = 30; // checkpoints ahead of the player that carry obstacles
    int obstaclePoolingOffset = 5;    // and behind
    std::vector<ObstacleRow> obstacles;
    FIELDS(more, obstaclePlacementOffset, obstaclePoolingOffset, obstacles)
};
