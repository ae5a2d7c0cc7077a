#include "Physics.h"
#include "engine/core/Object.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>

namespace engine {

namespace {
constexpr float AboveMount = 0.5f;   // a wheel that is pressed into the road still finds it
constexpr float SteepestSide = 0.7f; // a steeper surface, such as a ramp's side, would stop the wheel dead
constexpr float SlowestForSlip = 2;  // metres a second: below, slip is measured against this
constexpr float StandingSpeed = 1;   // below, full grip holds: a force that needs slip lets bodies creep

btVector3 Unit(const btVector3& v) { return v.fuzzyZero() ? btVector3(0, 0, 0) : v.normalized(); }
} // namespace

void Wheel::OnEnable() {
    m_body = GetObject().GetInParents<Body>();
    if (!m_body) return;
    const Pose root = m_body->GetObject().GetWorldPose();
    m_mount = glm::conjugate(root.rotation) * (GetObject().GetWorldPose().position - root.position);
    m_body->GetLink().wheels.push_back(this);
    m_body->GetLink().isStale = true; // bodies on wheels never fall asleep
}

void Wheel::OnDisable() {
    m_isGrounded = false;
    if (m_body) std::erase(m_body->GetLink().wheels, this);
}

const std::string& Wheel::GetSurfaceTag() const {
    static const std::string none;
    return m_isGrounded && m_ground.collider ? m_ground.collider->m_material.tag : none;
}

Pose Wheel::GetWheelPose() const {
    const Pose top = GetObject().GetWorldPose();
    const float droop = m_isGrounded ? std::clamp(m_travel - m_compression, 0.0f, m_travel) : m_travel;
    return {top.position - top.Up() * droop, top.rotation * FromEuler({0, m_steerAngle, 0}) * FromEuler({m_roll, 0, 0}),
            top.scale};
}

// Finds the ground below and works out how hard the spring presses on it.
float Wheel::FindLoad(Body& body, const Pose& root, float seconds) {
    Body::Link& link = body.GetLink();
    const Vec3 from = root.ToWorld(m_mount), up = root.Up();
    const float reach = m_travel + m_radius;
    const btVector3 velocity =
        link.rigid.getVelocityInLocalPoint(ToBullet(from) - link.rigid.getCenterOfMassPosition());
    const float falling = std::max(0.0f, -glm::dot(up, FromBullet(velocity))) * seconds;
    m_compression = m_load = m_forwardSlip = m_sidewaysSlip = 0;
    m_isGrounded = FindGround(from + up * AboveMount, from - up * (reach + falling), m_ground);
    if (!m_isGrounded) return 0;
    if (glm::dot(m_ground.normal, up) < SteepestSide) m_ground.normal = up;
    m_compression = reach - glm::dot(up, from - m_ground.point);

    const btVector3 normal = ToBullet(m_ground.normal),
                    arm = ToBullet(m_ground.point) - link.rigid.getCenterOfMassPosition();
    const float omega = 2 * SIMD_PI * m_frequency;
    const float closing = -normal.dot(link.rigid.getVelocityInLocalPoint(arm));
    if (m_compression > 0)
        m_load = std::max(0.0f, body.m_mass * m_loadShare * omega * (omega * m_compression + 2 * m_damping * closing));
    // The travel may not end within this step: the frame would hit the road and throw the body.
    const float tooFast = closing - (m_travel - m_compression) / seconds;
    if (tooFast > 0 && link.CanBePushed()) m_load = std::max(m_load, tooFast * link.MassAt(arm, normal) / seconds);
    m_isGrounded = m_load > 0 || m_compression > 0;
    return m_load;
}

void Wheel::Step(Body& body, float seconds) {
    Body::Link& link = body.GetLink();
    const Pose root = body.GetObject().GetWorldPose();
    const float load = FindLoad(body, root, seconds);
    if (load <= 0 || !link.CanBePushed())
        return Roll(link.CanBePushed() ? m_rpm * m_radius * SIMD_2_PI / 60 : 0, seconds);

    btRigidBody& rigid = link.rigid;
    const btVector3 up = ToBullet(root.Up()), normal = ToBullet(m_ground.normal);
    const btVector3 arm = ToBullet(m_ground.point) - rigid.getCenterOfMassPosition();
    rigid.applyImpulse(normal * (load * seconds), arm);

    const btVector3 ahead = ToBullet(root.Forward()).rotate(up, glm::radians(m_steerAngle));
    const btVector3 side = Unit(normal.cross(ahead)), forward = side.cross(normal);
    const btVector3 gripArm = arm - up * (up.dot(arm) * m_forceHeight);
    // The coming step's gravity counts too, so that nothing creeps down a slope.
    const btVector3 velocity = rigid.getVelocityInLocalPoint(gripArm) + rigid.getGravity() * seconds;
    const float sideways = velocity.dot(side), along = velocity.dot(forward);

    m_sidewaysSlip = sideways / std::max(std::abs(along), SlowestForSlip);
    const float held = std::abs(along) < StandingSpeed ? 1 : m_sideways.grip.At(std::abs(m_sidewaysSlip));
    const float sidewaysLimit = held * m_sideways.stiffness * load * seconds;
    const float sidewaysPush = std::clamp(-sideways * link.MassAt(gripArm, side), -sidewaysLimit, sidewaysLimit);

    const float forwardLimit = m_forward.stiffness * load * seconds, brake = m_brakeTorque / m_radius * seconds;
    const float wanted =
        m_motorTorque / m_radius * seconds + std::clamp(-along * link.MassAt(gripArm, forward), -brake, brake);
    m_forwardSlip = std::abs(wanted) / forwardLimit;

    rigid.applyImpulse(side * sidewaysPush + forward * std::clamp(wanted, -forwardLimit, forwardLimit), gripArm);
    Roll(along, seconds);
}

void Wheel::Roll(float speed, float seconds) {
    m_rpm = speed / m_radius * 60 / SIMD_2_PI;
    m_roll = std::remainder(m_roll + glm::degrees(speed / m_radius * seconds), 360.0f);
}

} // namespace engine
