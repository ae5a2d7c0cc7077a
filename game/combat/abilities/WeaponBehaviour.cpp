#include "WeaponBehaviour.h"

#include "WeaponHandler.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/combat/body/RiderRig.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {

constexpr float Speed = 17, Arc = 0.035f; // metres a second faster than the riders; height for each metre
constexpr float Turns = 1100;             // degrees a second
constexpr float Skin = 0.22f;             // from the back's bone to its surface
constexpr float Length = 0.85f, Radius = 0.042f;

MeshRef MakePipe() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0xB9C2D4), 0.8f});
    mesh.Limb({0, -Length / 2, 0}, {0, Length / 2, 0}, Radius, Radius);
    mesh.SetPaint({Hex(0xF2413B), 0.3f});
    mesh.Limb({0, -Length / 2, 0}, {0, -Length / 5, 0}, Radius * 1.3f, Radius * 1.3f);
    mesh.SetPaint({Hex(0x5A6274), 0.8f});
    mesh.Limb({0, Length / 2 - 0.08f, 0}, {0, Length / 2, 0}, Radius * 1.7f, Radius * 1.7f);
    return mesh.Build();
}

} // namespace

void WeaponBehaviour::OnCreate() {
    static const MeshRef pipe = MakePipe();
    GetObject().Add<MeshRenderer>().SetMesh(pipe);
}

void WeaponBehaviour::SetWeaponPositionInHand(Object& hand) {
    GetObject().SetParent(&hand);
    GetObject().m_local = {{0, -0.06f, 0.06f}, AngleAxis(75, {1, 0, 0})};
}

void WeaponBehaviour::StartFollowingTarget(Object& target) {
    targetTransform = &target;
    if (m_WeaponHandler) m_WeaponHandler->UpdateWeaponAnalyticsData(m_weaponType, 1, 0);
    GetObject().SetParent(nullptr);
    auto& trail = GetObject().Add<Trail>();
    trail.m_lifetime = 0.16f;
    trail.m_width = 0.14f;
    trail.m_material.colour = Hex(0xFFF1DC, 0.7f);
    throwInitialPosition = GetObject().GetWorldPose().position - target.GetWorldPose().position;
    journeyTime = glm::length(throwInitialPosition) / Speed;
    m_part = 0;
}

void WeaponBehaviour::OnLateFrame() {
    if (!targetTransform) return;
    const float seconds = GetWorld().m_frameSeconds;
    m_part = std::min(1.0f, m_part + seconds / journeyTime);
    m_turn += Turns * seconds;
    const Vec3 way = -Normalise(throwInitialPosition), target = targetTransform->GetWorldPose().position - way * Skin;
    const float rise = Arc * glm::length(throwInitialPosition) * 4 * m_part * (1 - m_part);
    GetObject().SetWorldPose({target + throwInitialPosition * (1 - m_part) + Vec3(0, rise, 0),
                              LookRotation(way) * AngleAxis(m_turn, {1, 0, 0}), Vec3(1)});
    if (m_part < 1) return;
    Strike(target);
    DisableFollow(way);
}

void WeaponBehaviour::Strike(Vec3 place) {
    if (m_WeaponHandler) m_WeaponHandler->UpdateWeaponAnalyticsData(m_weaponType, 0, 1);
    if (auto* victim = targetTransform->GetInParents<Vask_Combat::Character>()) {
        VehicleHealth& health = *victim->GetVehicle().VEHICLE_UPDATER->m_vehicleHealth;
        health.SetHealth(health.m_health - static_cast<float>(healthDamageValue));
        if (victim->mCanPerformAbility) victim->GetRig().Play("hitBack", nullptr);
    }
    targetTransform = nullptr;
    m_onHit.Raise(place);
}

void WeaponBehaviour::DisableFollow(Vec3 way) {
    GetObject().Get<Trail>()->SetEnabled(false);
    auto& body = GetObject().Add<Body>();
    body.m_mass = 2;
    body.m_gravity = {0, -16, 0};
    auto& capsule = GetObject().Add<CapsuleCollider>();
    capsule.SetEnabled(false);
    capsule.m_layer = "RiderBody";
    capsule.m_axis = 1;
    capsule.m_length = Length;
    capsule.m_radius = 0.06f;
    capsule.m_material.bounce = 0.5f;
    capsule.SetEnabled(true);
    body.SetVelocity(way * 14.0f + Vec3(1.5f, 5, 0));
    body.SetSpin({14, 3, 6});
    GetWorld().Destroy(&GetObject(), 3);
}
