#pragma once
// A wheel: a ray as suspension, a spring, and grip limited by slip and load. Its object is below its body's, at the
// top of the travel, and stays there.
#include "Ground.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <string>

namespace engine {

class Body;

struct Friction {
    Curve grip{{{0, 0}, {0.2f, 1}, {1, 1}}}; // over slip
    float stiffness = 1;
};

class Wheel : public Component {
public:
    float m_radius = 0.35f, m_travel = 0.25f;
    float m_frequency = 2.5f, m_damping = 1; // of the spring
    float m_loadShare = 0.5f;                // part of the body's mass that it carries
    Friction m_forward{.stiffness = 2}, m_sideways{.stiffness = 5};
    // Where grip acts: 0 on the ground, 1 at the height of the centre of mass, which pitches nothing.
    float m_forceHeight = 1;
    float m_motorTorque = 0, m_brakeTorque = 0, m_steerAngle = 0;

    // Results of the last step.
    float m_rpm = 0;
    bool m_isGrounded = false;
    GroundHit m_ground;
    float m_forwardSlip = 0, m_sidewaysSlip = 0, m_load = 0, m_compression = 0;
    const std::string& GetSurfaceTag() const; // empty in the air
    Pose GetWheelPose() const;                // in the world, with steering and rolling; full droop in the air

    void OnEnable() override;
    void OnDisable() override;

    void Step(Body& body, float seconds); // called by the physics before each of its steps

private:
    void Roll(float speed, float seconds);
    float FindLoad(Body& body, const Pose& root, float seconds);

    Ref<Body> m_body;
    Vec3 m_mount{0};  // seen from the body's object
    float m_roll = 0; // degrees
};

} // namespace engine
