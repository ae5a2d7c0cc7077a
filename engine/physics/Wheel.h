#pragma once
// A wheel: a ray as suspension, a spring, and grip limited by slip and load. It stands at the top of its
// travel on an object below its body.
#include "Body.h"

namespace engine {

struct Friction {
    Curve grip{{{0, 0}, {0.2f, 1}, {1, 1}}}; // over slip
    float stiffness = 1;
};

class Wheel : public Component {
public:
    float m_radius = 0.35f, m_travel = 0.25f;
    float m_frequency = 2.5f, m_damping = 1; // of the spring
    float m_loadShare = 0.5f;                // part of the body's mass that it carries
    Friction m_forward{{}, 2}, m_sideways{{}, 5};
    float m_motorTorque = 0, m_brakeTorque = 0, m_steerAngle = 0;

    // Results of the last step.
    float m_rpm = 0;
    bool m_isGrounded = false;
    GroundHit m_ground;
    std::string m_surfaceTag;
    float m_forwardSlip = 0, m_sidewaysSlip = 0, m_load = 0, m_compression = 0;
    Pose GetWheelPose() const; // in the world, with steering and rolling; full droop in the air

    void OnEnable() override;
    void OnDisable() override;
    float m_roll = 0;
};

} // namespace engine
