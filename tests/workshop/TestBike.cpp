/*
 * Builds a small motorbike and rides it along +z in an endless loop. The physics step drives the
 * rear wheel, watches the wheels for take-off and landing, reports long jumps and puts the bike
 * back at the start once it is past the end. The frame step only passes the result on to the
 * sound, the dust and the visible wheels. OnStart has to find the parts first, as both steps use
 * them unchecked.
 */
#include "TestBike.h"

#include "engine/core/World.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {

constexpr float WheelRadius = 0.42f, Start = -34, End = 40;

MeshRef FrameMesh() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0xF2413B), 0.6f});
    mesh.Loft({{{0, 0.5f, -0.95f}, 0.1f, 0.06f},
               {{0, 0.52f, -0.4f}, 0.2f, 0.12f},
               {{0, 0.62f, 0.2f}, 0.26f, 0.2f},
               {{0, 0.6f, 0.6f}, 0.12f, 0.12f}});
    mesh.SetPaint({Hex(0x2A2150), 0.5f});
    mesh.Limb({0, 0.25f, -0.1f}, {0, 0.25f, 0.3f}, 0.22f, 0.2f);
    mesh.SetPaint({Hex(0xD8D8E8), 1});
    // The fork ends at z = 0.92 and the rear beams at z = -0.8, the places of the wheels in
    // MakePart, so they must be changed together.
    for (const float side : {-0.13f, 0.13f}) {
        mesh.Beam({side, -0.1f, 0.92f}, {side, 0.75f, 0.55f}, 0.035f);
        mesh.Beam({side, -0.1f, -0.8f}, {side, 0.45f, -0.5f}, 0.03f);
    }
    mesh.Beam({-0.42f, 0.82f, 0.45f}, {0.42f, 0.82f, 0.45f}, 0.03f);
    mesh.SetPaint({Hex(0xFFF3C0), 0.3f, 1});
    mesh.Ball({0, 0.62f, 0.78f}, Vec3(0.11f));
    return mesh.Build();
}

MeshRef WheelMesh() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0x1A1726), 0.2f});
    // The profile is turned about the x axis, the axle. Each pair is a place across the tyre and
    // its radius, and the widest ring matches the physical wheel.
    mesh.Lathe(
        {0, 0, 0}, {1, 0, 0},
        {{-0.1f, 0.27f}, {-0.11f, 0.36f}, {-0.06f, WheelRadius}, {0.06f, WheelRadius}, {0.11f, 0.36f}, {0.1f, 0.27f}});
    mesh.SetPaint({Hex(0xFFC629), 0.8f});
    for (int i = 0; i < 3; ++i) {
        // Each beam passes through the hub to the other side, so three of them 60 degrees apart
        // look like six spokes.
        const Vec3 spoke = AngleAxis(60.0f * static_cast<float>(i), {1, 0, 0}) * Vec3(0, 0.3f, 0);
        mesh.Beam(-spoke, spoke, 0.03f);
    }
    return mesh.Build();
}

} // namespace

Part TestBike::MakePart() {
    Part bike("Bike");
    bike.pose.position = {0, 0.8f, Start};
    bike.Add<Body>([](Body& body) {
        body.m_mass = 220;
        // With sideways movement, yaw and roll frozen, the bike stays upright on x = 0 without
        // steering. It can still pitch, which the ramp needs.
        body.m_freeze = FreezeTurnZ | FreezeTurnY | FreezeX;
    });
    bike.Add<BoxCollider>([](BoxCollider& box) {
        box.m_layer = "Vehicle";
        box.m_centre = {0, 0.35f, 0};
        box.m_size = {0.5f, 0.5f, 1.6f};
    });
    bike.Add<TestBike>();
    bike.Add<SoundEmitter>([](SoundEmitter& engine) { engine.m_event = "event:/Workshop/Engine"; });
    bike.Child("Frame").Add<MeshRenderer>([mesh = FrameMesh()](MeshRenderer& renderer) { renderer.SetMesh(mesh); });
    // The physical wheel and its mesh are separate children. OnFrame joins them again by the name
    // with "Look" added.
    for (const auto& [name, place] : {std::pair("Front", 0.92f), std::pair("Rear", -0.8f)}) {
        Part& wheel = bike.Child(name);
        wheel.pose.position = {0, 0.15f, place};
        wheel.Add<Wheel>([](Wheel& one) { one.m_radius = WheelRadius; });
        bike.Child(std::string(name) + "Look").Add<MeshRenderer>([mesh = WheelMesh()](MeshRenderer& renderer) {
            renderer.SetMesh(mesh);
        });
    }
    Part& dust = bike.Child("Dust");
    dust.pose = {{0, -0.2f, -0.9f}, FromEuler({-60, 0, 0})};
    dust.Add<Particles>([](Particles& particles) {
        particles.m_look = {
            .start = Hex(0xE8B98A, 0.45f), .end = Hex(0xE8B98A, 0), .startSize = 0.3f, .growth = 1.6f, .rate = 40};
    });
    Part& trail = bike.Child("Trail");
    trail.pose.position = {0, 0.6f, -0.95f};
    trail.Add<Trail>([](Trail& light) {
        light.m_lifetime = 0.5f;
        light.m_width = 0.1f;
        light.m_material.colour = Hex(0xFF5A48);
    });
    return bike;
}

void TestBike::OnStart() {
    Object& object = GetObject();
    m_body = object.Get<Body>();
    m_front = object.Find("Front")->Get<Wheel>();
    m_rear = object.Find("Rear")->Get<Wheel>();
    m_dust = object.Find("Dust")->Get<Particles>();
    m_engine = object.Get<SoundEmitter>();
    m_engine->Play();
    // Comes after Play, so that there is a playing instance to attach to the bike.
    Audio::Get().Attach(m_engine->GetInstance(), &object, true);
    PlaceAtStart();
}

void TestBike::PlaceAtStart() {
    m_body->Place({0, 0.8f, Start}, {1, 0, 0, 0});
    // A restart at 70 % of the wanted speed, 9.8 of 14 m/s, leaves the motor something to do.
    m_body->SetVelocity({0, 0, m_speed * 0.7f});
    m_body->SetSpin({0, 0, 0});
    // Cleared after the move, or the trail would draw a streak from the end back to the start.
    GetObject().Find("Trail")->Get<Trail>()->Clear();
    m_isFlying = false;
}

// A change of velocity ignores the mass, so the 220 kg bike gains the full 6 m/s.
void TestBike::Boost() { m_body->AddForce({0, 0, 6}, Push::VelocityChange); }

void TestBike::OnPhysicsStep() {
    const float place = GetObject().m_local.position.z;
    // Returning at once keeps the way back from being measured as a jump.
    if (place > End) return PlaceAtStart();
    // Above the wanted speed the motor all but stops and nothing brakes here, so a boost fades by
    // itself.
    m_rear->m_motorTorque = m_body->GetVelocity().z < m_speed ? 600 : 0.0001f;
    const bool isOnGround = m_front->m_isGrounded || m_rear->m_isGrounded;
    // The two are equal only when the state has changed: on the ground while still marked as
    // flying is a landing, and in the air while not marked is a take-off. One wheel on the ground
    // is enough to count as riding.
    if (isOnGround == m_isFlying) {
        // Left at z = 8 and landed at z = 15 raises 7. A hop of 3 is dropped.
        if (isOnGround && place - m_takeOff > 4) m_onLanded.Raise(place - m_takeOff);
        m_takeOff = place;
        m_isFlying = !isOnGround;
    }
}

void TestBike::OnFrame() {
    m_engine->SetParameter("speed", glm::length(m_body->GetVelocity()));
    m_dust->m_isEmitting = m_rear->m_isGrounded;
    for (const auto& [wheel, look] : {std::pair(m_front, "FrontLook"), std::pair(m_rear, "RearLook")})
        GetObject().Find(look)->SetWorldPose(wheel->GetWheelPose());
}
