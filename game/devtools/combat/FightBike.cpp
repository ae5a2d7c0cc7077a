#include "FightBike.h"

#include "engine/core/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/abilities/TowChain.h"
#include "game/looks/BikeLook.h"
#include "game/race/RaceLayers.h"
#include "game/shell/GameManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace engine;

Pose FightBike::Place() const {
    return {m_line->At(m_along, m_side), LookRotation(m_line->Forward(m_along), m_line->Up(m_along))};
}

void FightBike::Push(float sideways) {
    m_sideSpeed += sideways;
    m_roll.speed += sideways * 110; // degrees a second
    m_steering.speed += sideways * 160;
}

void FightBike::OnStart() {
    m_wantedSide = m_side;
    Return();
}

void FightBike::Fall() {
    Body& body = *GetObject().Get<Body>();
    const Pose place = Place();
    body.m_isKinematic = false;
    body.SetVelocity(place.Forward() * m_speed + place.Right() * m_sideSpeed + Vec3(0, 1.5f, 0));
    body.SetSpin(place.rotation * Vec3(0.5f, 0.6f, m_sideSpeed > 0 ? -5.0f : 5.0f));
}

void FightBike::Return() {
    Body& body = *GetObject().Get<Body>();
    body.m_isKinematic = true;
    m_side = m_wantedSide;
    m_sideSpeed = m_roll.value = m_roll.speed = m_steering.value = m_steering.speed = 0;
    const Pose place = Place();
    body.Place(place.position, place.rotation);
}

void FightBike::OnPhysicsStep() {
    Body& body = *GetObject().Get<Body>();
    if (!body.m_isKinematic) return; // it has fallen
    const float seconds = GetWorld().m_stepSeconds;
    m_along += m_speed * seconds;
    constexpr float Pull = 5, Drag = 3.6f; // toward its place
    m_sideSpeed += ((m_wantedSide - m_side) * Pull - m_sideSpeed * Drag) * seconds;
    m_side += (m_sideSpeed + m_rig->GetSwerve()) * seconds;
    m_roll.Step(seconds);
    m_steering.Step(seconds);
    const Pose place = Place();
    body.MovePosition(place.position);
    body.MoveRotation(place.rotation);
}

void FightBike::OnLateFrame() {
    if (!GetObject().Get<Body>()->m_isKinematic) return;
    const float bend = m_line->GetBend(m_along) * m_speed * m_speed / 9.81f; // tangent of the lean that a bend needs
    m_lean = Lerp(m_lean, glm::degrees(std::atan(bend)) * 0.8f, GetWorld().m_frameSeconds * 5);
    const float lean = m_lean + m_roll.value;
    m_leaning->m_local.rotation = AngleAxis(-lean, {0, 0, 1});
    m_handle->m_local.rotation = AngleAxis(std::clamp(m_steering.value + m_lean * 0.1f, -25.0f, 25.0f), {0, 1, 0});
    m_rolled += m_speed * GetWorld().m_frameSeconds / 0.38f;
    for (const auto& wheel : {m_frontWheel, m_rearWheel})
        wheel->m_local.rotation = AngleAxis(glm::degrees(std::fmod(m_rolled, FullTurn)), {1, 0, 0});
    m_rig->m_lean = std::clamp(lean / 25, -1.0f, 1.0f);
}

Part& AddFightBike(Part& scene, const std::string& name, const std::string& superstar,
                   const std::shared_ptr<const TrackLine>& line, float along, float side) {
    const auto bikes = GameManager::charItemCodeToBikeTypeMapping.find(superstar);
    if (bikes == GameManager::charItemCodeToBikeTypeMapping.end())
        throw std::runtime_error("there is no superstar \"" + superstar + "\"; assets/looks/riders.json has them all");
    const PLAYER_BIKE_TYPE type = bikes->second.m_playerBikeType;
    RaceLayers::Get(); // the frame's collider needs them
    const PLAYER_BIKE_CLASS kind = FindBikeLook(type).kind;
    Part& bike = scene.Child(name);
    bike.Add<Body>([](Body& body) {
        body.m_isKinematic = true;
        body.m_mass = 200;
        body.m_gravity = {0, -20, 0};
        body.m_centreOfMass = {0, 0.5f, 0};
        body.m_inertiaBox = {0.6f, 1, 2};
    });
    bike.Child("Frame").Add<CapsuleCollider>([](CapsuleCollider& frame) {
        frame.m_layer = "VehicleWreck";
        frame.m_centre = {0, 0.5f, 0};
        frame.m_radius = 0.3f;
        frame.m_length = 2;
        frame.m_material.friction = 0.6f;
    });
    AddGroundShade(bike, {0.5f, 1.2f});
    Part& leaning = bike.Child("Leaning");
    AddBike(leaning, type);
    Part& rider = leaning.Child("Rider");
    AddRider(rider, superstar).Add<Animator>();
    AddRig(rider, superstar, type);
    rider.Add<TowChain>();
    rider.Add<RiderRagdoll>();
    bike.Add<FightBike>([=](FightBike& made) {
        Object& object = made.GetObject();
        made.m_line = line;
        made.m_along = along;
        made.m_side = side;
        made.m_class = kind;
        made.m_leaning = &FindNamed(object, "Leaning");
        made.m_rig = &FindNamed<RiderRig>(object, "Rider");
        made.m_ragdoll = &FindNamed<RiderRagdoll>(object, "Rider");
        const VehicleVisualObjects parts = FindBikeParts(FindNamed(object, "BikeModel"));
        made.m_handle = parts.m_handle;
        made.m_frontWheel = parts.m_frontWheel;
        made.m_rearWheel = parts.m_rearWheel;
    });
    return bike;
}
