#include "HoverCar.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Ground.h"
#include "engine/physics/Layers.h"
#include "game/looks/MeshPart.h"
#include "game/race/TrackMaker.h"

#include <glm/geometric.hpp>

#include <cmath>

using namespace engine;

namespace {

const Vec3 Up(0, 1, 0);

std::uint32_t AllButCharacters() {
    const int layer = FindLayer("Characters");
    return layer < 0 ? ~0u : ~(1u << layer);
}

Part MakeScene() {
    TrackLayout layout = LoadTrackLayout("Arena2");
    layout.ramps.clear(); // beyond its hover height the car only rises
    Part scene = MakeTrack("HoverCar", layout);
    scene.components.clear(); // these are only for races
    const TrackLine line(layout);
    const Pose start{line.At(60), LookRotation(line.Forward(60))};

    Part& car = scene.Child("Car");
    car.tag = "Player";
    car.pose = start;
    car.pose.position.y += 1.5f;
    MeshBuilder hull;
    hull.SetPaint({Hex(0xF2413B), 0.6f});
    hull.Box({0, 0.2f, 0}, {0.9f, 0.22f, 1.7f}, 0.1f);
    hull.SetPaint({Hex(0x1A1238), 0.9f});
    hull.Box({0, 0.5f, -0.2f}, {0.6f, 0.2f, 0.7f}, 0.1f);
    AddMesh(car, "Hull", hull.Build());
    car.Add<BoxCollider>([](BoxCollider& box) { box.m_size = {1.8f, 0.5f, 3.4f}; });
    car.Add<Body>([](Body& body) {
        body.m_mass = 2;
        body.m_drag = 1;
        body.m_angularDrag = 3;
    });
    for (const char* name : {"FrontLeft", "FrontRight", "BackLeft", "BackRight"})
        car.Child(name).pose.position = {std::string(name).ends_with("Left") ? -0.9f : 0.9f, -0.3f,
                                         std::string(name).starts_with("Front") ? 1.7f : -1.7f};
    car.Add<HoverCarControl>([](HoverCarControl& control) {
        for (const char* name : {"FrontLeft", "FrontRight", "BackLeft", "BackRight"})
            control.m_hoverPoints.emplace_back(&FindNamed(control.GetObject(), name));
    });

    Part& eye = scene.Child("Eye");
    eye.pose.position = start.ToWorld({0, 4, -8});
    eye.Add<Camera>().Add<HoverFollowCam>();
    return scene;
}

[[maybe_unused]] const bool s_isDefined = (DefineTemplate("Scenes/HoverCar", &MakeScene), true);

} // namespace

void HoverCarControl::OnStart() {
    m_body = GetObject().Get<Body>();
    m_layerMask = AllButCharacters();
}

void HoverCarControl::OnFrame() {
    const float forward = Input::Get().GetAxis("Vertical"), turn = Input::Get().GetAxis("Horizontal");
    m_currThrust = std::abs(forward) > m_deadZone ? forward * (forward > 0 ? m_forwardAcl : m_backwardAcl) : 0;
    m_currTurn = std::abs(turn) > m_deadZone ? turn : 0;
}

void HoverCarControl::OnPhysicsStep() {
    for (const auto& point : m_hoverPoints) HoldUp(*point);
    if (m_currThrust != 0) m_body->AddForce(GetObject().GetWorldPose().Forward() * m_currThrust);
    if (m_currTurn != 0) m_body->AddLocalTorque(Up * m_currTurn * m_turnStrength);
}

// Where there is no ground below, the forces turn the car upright.
void HoverCarControl::HoldUp(const Object& point) {
    const Pose place = point.GetWorldPose();
    GroundHit ground;
    if (CastRay(place.position, place.position - Up * m_hoverHeight, m_layerMask, ground)) {
        m_body->AddForceAt(Up * m_hoverForce * (1 - ground.distance / m_hoverHeight), place.position);
    } else {
        const bool isUpright = GetObject().GetWorldPose().position.y > place.position.y;
        m_body->AddForceAt(place.rotation * Up * (isUpright ? m_hoverForce : -m_hoverForce), place.position);
    }
}

void HoverFollowCam::OnStart() {
    m_player = GetWorld().FindTagged("Player");
    const Vec3 away = GetObject().GetWorldPose().position - m_player->GetWorldPose().position;
    m_camHeight = away.y;
    m_camDist = std::hypot(away.x, away.z);
    m_layerMask = AllButCharacters();
}

void HoverFollowCam::OnFrame() {
    const Pose player = m_player->GetWorldPose();
    const Vec3 forward = player.Forward(), offset = Vec3(-forward.x, 0, -forward.z) * m_camDist + Up * m_camHeight;
    GroundHit wall;
    const bool isHidden = CastRay(player.position, player.position + Normalise(offset) * m_camDist, m_layerMask, wall);
    const Vec3 place = isHidden ? wall.point : player.position + offset;
    GetObject().SetWorldPose({place, LookRotation(player.position - place, Up)});
}
