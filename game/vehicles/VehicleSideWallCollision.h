#pragma once
// A bike that hits a side wall loses speed, is turned back along the track, and can't steer into that wall.
#include "VehicleFunction.h"
#include "engine/core/Maths.h"

class VehicleSideWallCollision : public VehicleFunction {
public:
    void FixedUpdate() override;
    void SideWallCollided();
    void ResetSideWallCollision(); // leaves the body's constraints as they are

private:
    void CheckOffRoad();
    void CheckSideWallCollision();
    void TurnAlongTrack();
    void PlaySounds() const;

    float m_timer = 0; // seconds of the effect left
    engine::Vec3 m_cpForwardDirection{0, 0, 1};
};
