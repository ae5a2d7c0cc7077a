#pragma once
// What a hit on an obstacle does to the bike.
#include "VehicleFunction.h"
#include "engine/physics/Contact.h"

class Obstacle;

class VehicleObstacleCollision : public VehicleFunction {
public:
    void ObstacleCollision(Obstacle&, const engine::ContactPoint&) {}
};
