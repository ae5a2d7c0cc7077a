#pragma once
// An obstacle that stands and doesn't give way.
#include "Obstacle.h"

class ObstacleNonBreakableStatic : public Obstacle {
public:
    void OnBikeHit(Vehicle& bike) override { StandFirm(bike); }
};
