#pragma once
// One that moves and doesn't give way.
#include "Obstacle.h"

class ObstacleNonBreakableDynamic : public Obstacle {};
