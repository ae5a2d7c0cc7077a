#pragma once
// An obstacle that moves and doesn't give way.
#include "Obstacle.h"

class ObstacleNonBreakableDynamic : public Obstacle {
public:
    ObstacleNonBreakableDynamic() { m_obstacleGroupType = OBSTACLE_TYPE::eNONBREAKABLE_DYNAMIC; }
    void OnBikeHit(Vehicle& bike) override { StandFirm(bike); }
};
