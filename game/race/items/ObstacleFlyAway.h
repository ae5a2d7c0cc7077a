#pragma once
// An obstacle so light that it is knocked away as a whole.
#include "Obstacle.h"

class LoosePart;
namespace engine {
class Collider;
}

class ObstacleFlyAway : public Obstacle {
public:
    engine::Ref<LoosePart> m_thing;
    float m_disablDelay = 2; // seconds until it is gone

    void OnBikeHit(Vehicle& bike) override;
    void OnDynamicVehicleHit(engine::Vec3 velocity) override;
    void ResetObstacle() override;

private:
    void KnockAway(engine::Vec3 velocity, engine::Vec3 from);
    void Vanish();
    bool m_isGotHit = false;
};
