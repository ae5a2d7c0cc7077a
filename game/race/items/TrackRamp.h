#pragma once
// A ramp on the road: a solid slope with a trigger volume above it.
#include "SO_ObstacleInfo.h"
#include "engine/core/Component.h"

class TrackRamp : public engine::Component {
public:
    SO_ObstacleInfo::ObstacleValues inGameObsValues; // its place, if a set has put it there
};
