#pragma once
// A hit on an obstacle costs health and speed; one that stands firm throws the bike off its line for a moment.
#include "engine/physics/Contact.h"
#include "game/vehicles/VehicleFunction.h"

class Obstacle;

class VehicleObstacleCollision : public VehicleFunction {
public:
    void FixedUpdate() override;
    void ObstacleCollision(const Obstacle& obstacle, const engine::ContactPoint& contact);

private:
    void OnStaticObjectCollision(const engine::ContactPoint& contact);
    void PlaySounds(const Obstacle& obstacle) const;

    float m_obsColSpeedRedctn = 0;
    float m_timer = 0; // seconds that the steering is still taken away
};
