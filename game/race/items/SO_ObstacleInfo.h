#pragma once
// Where the obstacles of a race stand in the world, worked out from its set.
#include "engine/core/Transform.h"

#include <string>
#include <vector>

struct SO_ObstacleInfo {
    struct ObstacleValues {
        bool isRamp = false;
        engine::Vec3 obstaclePosition{0}, obstacleScale{1};
        engine::Quat obstacleRot{1, 0, 0, 0};
        std::string obstaclePath; // of its template
    };
    struct CP_Obstacles {
        std::vector<ObstacleValues> obstacleValues;
    };
    struct ModeBasedObstacleValues {
        std::vector<CP_Obstacles> checkpointInfo;  // one for each checkpoint of the track's list
        std::vector<std::string> obstacleVariants; // the templates that it needs
    };
};
