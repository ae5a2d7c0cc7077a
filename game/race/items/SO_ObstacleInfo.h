#pragma once
// Where the obstacles of a race stand in the world, worked out from its set.
#include "engine/core/Transform.h"

#include <string>
#include <vector>

struct SO_ObstacleInfo {
    struct ObstacleValues {
        int cpNumber = -1; // place of its checkpoint in the track's list
        bool isRamp = false;
        engine::Vec3 obstaclePosition{0}, obstacleScale{1};
        engine::Quat obstacleRot{1, 0, 0, 0};
        std::string obstaclePath; // of its template
        int inGameIndex = 0;      // order of its checkpoint in this race
    };
    struct CP_Obstacles {
        std::vector<ObstacleValues> obstacleValues;
    };
    struct ModeBasedObstacleValues {
        std::vector<CP_Obstacles> checkpointInfo; // one for each checkpoint of the track's list
        int numberOfObstacle = 0;
        std::vector<std::string> obstacleVariants; // the templates that it needs
    };
};
