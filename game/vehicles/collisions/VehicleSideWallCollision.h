#pragma once
// A bike that hits a side wall is thrown off it along the road. It keeps most of its speed, but its top speed falls the
// longer it touches, and it can't steer into that wall meanwhile.
#include "engine/core/Maths.h"
#include "game/vehicles/VehicleFunction.h"

namespace engine {
struct ContactPoint;
}

class VehicleSideWallCollision : public VehicleFunction {
public:
    void FixedUpdate() override;
    void FeelWall(const engine::ContactPoint& contact); // notes where the wall is; call it before SideWallCollided
    void SideWallCollided();
    void ResetSideWallCollision(); // leaves the body's constraints as they are

private:
    void CheckOffRoad();
    void CheckSideWallCollision();
    void TurnAlongTrack();
    void ThrowOff();
    void PlaySounds() const;

    float m_timer = 0;     // seconds of the effect left
    float m_touchTime = 0; // seconds since the touch began
    float m_touchLoss = 0; // of the top speed, by this touch
    float m_keptSpeed = 0; // metres a second, at least, for m_keptTime
    float m_keptTime = 0;
    engine::Vec3 m_fromWall{0}, m_cpForwardDirection{0, 0, 1};
};
