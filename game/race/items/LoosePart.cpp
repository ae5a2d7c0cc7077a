#include "LoosePart.h"

#include "engine/core/World.h"
#include "engine/graphics/Chance.h"
#include "engine/physics/Ground.h"
#include "game/race/AllVehicleManager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>

using namespace engine;

namespace {
constexpr float LiftLow = 0.02f, LiftHigh = 0.12f, AsideLow = 0.15f, AsideHigh = 0.4f; // of the speed
constexpr float Spin = 9;                                                              // radians a second
constexpr float Gravity = 9.81f, Bounce = 0.3f, Grip = 0.5f;
constexpr float FallsFlat = 6, LosesSpin = 12; // on the ground, a second
constexpr float LooksAround = 2;               // metres above and below, for the road

// The side that will face up: one that nearly does already, rather a broad one than an end.
Vec3 FindUpperSide(const Quat& rotation, Vec3 size, Vec3 up) {
    Vec3 upper = up;
    float most = 0;
    for (int axis = 0; axis < 3; ++axis) {
        Vec3 side(0);
        side[axis] = 1;
        side = rotation * side;
        const float facing = glm::dot(side, up), wish = std::abs(facing) / std::max(size[axis], 0.01f);
        if (wish > most) most = wish, upper = facing > 0 ? side : -side;
    }
    return upper;
}
} // namespace

void LoosePart::OnCreate() {
    m_place = GetObject().m_local;
    SetEnabled(false);
}

// Low and to the side, so that the rider sees the road again at once.
void LoosePart::Fly(Vec3 velocity, Vec3 from, float seconds) {
    m_secondsLeft = seconds;
    const float speed = glm::length(velocity);
    const Vec3 right = Normalise(glm::cross(Vec3(0, 1, 0), velocity));
    const Pose stand = GetObject().GetParent()->GetWorldPose();
    const float side = glm::dot(GetObject().GetWorldPose().position - from, right) < 0 ? -1.0f : 1.0f;
    m_velocity = velocity * Chance(0.8f, 1.3f) + right * (side * speed * Chance(AsideLow, AsideHigh)) +
                 Vec3(0, speed * Chance(LiftLow, LiftHigh), 0);
    m_spin = {Chance(-Spin, Spin), Chance(-Spin, Spin), Chance(-Spin, Spin)};
    m_floor = stand.position;
    m_up = stand.Up();
    SetEnabled(true);
}

void LoosePart::OnFrame() {
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    if (race && race->m_isPaused) return;
    const float seconds = GetWorld().m_frameSeconds;
    m_secondsLeft -= seconds;
    if (m_secondsLeft < 0) return SetEnabled(false);
    Pose pose = GetObject().GetWorldPose();
    const Vec3 centre = pose.ToWorld(m_centre) + m_velocity * seconds;
    m_velocity.y -= Gravity * seconds;
    pose.rotation =
        glm::normalize(AngleAxis(glm::degrees(glm::length(m_spin)) * seconds, Normalise(m_spin)) * pose.rotation);
    pose.position += centre - pose.ToWorld(m_centre); // it turns about its middle
    Touch(pose, seconds);
    GetObject().SetWorldPose(pose);
}

void LoosePart::Touch(Pose& pose, float seconds) {
    const Vec3 centre = pose.ToWorld(m_centre), half = m_size * pose.scale * 0.5f;
    const auto findDepth = [&] {
        const Vec3 up = glm::abs(glm::conjugate(pose.rotation) * m_up); // in its own space
        return glm::dot(up, half) - glm::dot(centre - m_floor, m_up);
    };
    if (findDepth() <= 0) return;
    const Vec3 reach = m_up * LooksAround;
    if (GroundHit ground; FindGround(centre + reach, centre - reach, ground))
        m_floor = ground.point, m_up = ground.normal;
    const float depth = findDepth(), falling = -glm::dot(m_velocity, m_up);
    if (depth <= 0) return;
    pose.position += m_up * depth;
    const Vec3 tipping = glm::cross(FindUpperSide(pose.rotation, m_size, m_up), m_up) * FallsFlat;
    m_spin = Lerp(m_spin, tipping, Clamp01(LosesSpin * seconds));
    if (falling <= 0) return;
    const Vec3 along = m_velocity + m_up * falling;
    const float speed = glm::length(along), slowed = Grip * (1 + Bounce) * falling;
    m_velocity = Normalise(along) * std::max(speed - slowed, 0.0f) + m_up * (Bounce * falling);
}

void LoosePart::Return() {
    if (!m_place) return;
    SetEnabled(false);
    GetObject().m_local = *m_place;
}
