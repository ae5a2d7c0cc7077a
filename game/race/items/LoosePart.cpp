#include "LoosePart.h"

#include "engine/core/Object.h"
#include "engine/graphics/Chance.h"
#include "engine/physics/Body.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {
constexpr float LiftLow = 0.02f, LiftHigh = 0.12f, AsideLow = 0.15f, AsideHigh = 0.4f; // of the speed
constexpr float Spin = 9;                                                              // radians a second
} // namespace

void LoosePart::OnCreate() {
    m_place = GetObject().m_local;
    SetLoose(false);
}

void LoosePart::SetLoose(bool isLoose) {
    GetObject().Get<Collider>()->SetEnabled(isLoose);
    GetObject().Get<Body>()->SetEnabled(isLoose);
}

// Whoever rides through it must see the road again at once.
void LoosePart::Fly(Vec3 velocity, Vec3 from) {
    SetLoose(true);
    const float speed = glm::length(velocity);
    const Vec3 right = Normalise(glm::cross(Vec3(0, 1, 0), velocity));
    const float side = glm::dot(GetObject().GetWorldPose().position - from, right) < 0 ? -1.0f : 1.0f;
    Body& body = *GetObject().Get<Body>();
    body.SetVelocity(velocity * Chance(0.8f, 1.3f) + right * (side * speed * Chance(AsideLow, AsideHigh)) +
                     Vec3(0, speed * Chance(LiftLow, LiftHigh), 0));
    body.SetSpin({Chance(-Spin, Spin), Chance(-Spin, Spin), Chance(-Spin, Spin)});
}

void LoosePart::Rest() { SetLoose(false); }

void LoosePart::Return() {
    if (!m_place) return;
    SetLoose(false);
    GetObject().m_local = *m_place;
}
