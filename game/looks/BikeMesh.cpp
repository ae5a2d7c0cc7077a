#include "BikeMesh.h"

#include "LookFile.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include <cmath>

using namespace engine;

namespace {

constexpr float Sides[] = {-1, 1};
const Vec3 X(1, 0, 0), Y(0, 1, 0), Z(0, 0, 1);

const Paint Steel{Hex(0x6C7184), 0.5f}, Dark{Hex(0x262433), 0.25f}, Rubber{Hex(0x1D1B26), 0.06f},
    Leather{Hex(0x3A2530), 0.3f}, Ivory{Hex(0xFFF4E0), 0.2f}, Lamp{Hex(0xFFF0C0), 0.3f, 2.5f},
    TailLight{Hex(0xFF2A3C), 0.2f, 2.6f}, Glass{Hex(0x52E0DC), 0.7f, 0.25f}, WhiteTape{Hex(0xD8DCE8), 0.25f};

const BikeShape Chopper{.front = {.radius = 0.41f, .halfWidth = 0.075f, .ahead = 1.18f},
                        .rear = {.radius = 0.38f, .halfWidth = 0.155f, .ahead = -0.78f},
                        .head = {0, 1.06f, 0.46f},
                        .seat = {0, 0.66f, -0.36f},
                        .grip = {0.40f, 1.13f, 0.18f},
                        .peg = {0.33f, 0.42f, 0.50f},
                        .exhaust = {0.24f, 0.34f, -0.92f}};
const BikeShape Cruiser{.front = {.radius = 0.38f, .halfWidth = 0.115f, .ahead = 0.92f},
                        .rear = {.radius = 0.38f, .halfWidth = 0.15f, .ahead = -0.80f},
                        .head = {0, 1.02f, 0.58f},
                        .seat = {0, 0.76f, -0.30f},
                        .grip = {0.42f, 1.15f, 0.26f},
                        .peg = {0.34f, 0.36f, 0.20f},
                        .exhaust = {0.30f, 0.32f, -0.98f}};
const BikeShape DirtBike{.front = {.radius = 0.43f, .halfWidth = 0.062f, .ahead = 0.82f},
                         .rear = {.radius = 0.40f, .halfWidth = 0.085f, .ahead = -0.70f},
                         .head = {0, 1.14f, 0.50f},
                         .seat = {0, 0.94f, -0.16f},
                         .grip = {0.42f, 1.26f, 0.30f},
                         .peg = {0.24f, 0.44f, -0.10f},
                         .exhaust = {0.17f, 0.82f, -0.72f}};

std::vector<Vec3> Bend(Vec3 a, Vec3 b, Vec3 c) {
    constexpr int Steps = 5;
    std::vector<Vec3> path;
    for (int i = 0; i <= Steps; ++i) {
        const float t = static_cast<float>(i) / Steps;
        path.push_back(a * (1 - t) * (1 - t) + b * 2.0f * t * (1 - t) + c * t * t);
    }
    return path;
}

class Builder {
public:
    Builder(const BikeLook& look, float detail, BikeState state)
        : m_look(look), m_state(state), m_shape(ShapeOf(look.kind)),
          m_isDirt(look.kind == PLAYER_BIKE_CLASS::eDIRTBIKE), m_isChopper(look.kind == PLAYER_BIKE_CLASS::eCHOPPER),
          m_engine(m_isDirt ? Vec3(0, 0.42f, 0.12f) : Vec3(0, 0.36f, 0.16f)), m_main{ReadColour(look.main), 0.30f},
          m_accent{ReadColour(look.accent), 0.28f}, m_metal{ReadColour(look.metal), 0.85f},
          m_rim(m_isDirt ? m_accent : m_metal), m_rail(m_isDirt ? m_accent : Dark), m_mesh(detail) {}

    MeshRef Make() {
        Begin(BikeMesh::FrontWheel);
        Wheel(m_shape.front);
        Begin(BikeMesh::RearWheel);
        Wheel(m_shape.rear);
        Begin(BikeMesh::FrontAxel);
        ForkLegs();
        FrontFender();
        Begin(BikeMesh::Handle);
        Bars();
        Headlight();
        if (m_look.screen) Fairing();
        Begin(BikeMesh::RearAxel);
        SwingArm();
        Begin(BikeMesh::Body);
        Engine();
        Frame();
        Tank();
        if (m_isDirt) DirtBody();
        else RoadBody();
        if (m_state.wear > 0) Tape();
        if (m_state != BikeState{}) m_mesh.Retouch([this](Mesh::Vertex& vertex) { Age(vertex); });
        return m_mesh.Build("lit", BikeMesh::Count);
    }

private:
    // In(m_metal).Ball(...) adds a ball of metal.
    MeshBuilder& In(const Paint& paint) {
        m_mesh.SetPaint(paint);
        return m_mesh;
    }
    void Begin(int part) {
        const Pose rest = BikeMesh::RestOf(m_look.kind, part);
        const Quat back = glm::conjugate(rest.rotation);
        m_mesh.SetBone(part);
        m_mesh.Place(back * -rest.position, back);
    }

    void Wheel(const BikeWheel& wheel) {
        const Vec3 hub = wheel.Hub();
        const float r = wheel.radius, w = wheel.halfWidth;
        const auto turn = [&](const Paint& paint, std::vector<Vec2> profile, int segments) { // in parts of w and r
            for (Vec2& point : profile) point *= Vec2(w, r);
            In(paint).Lathe(hub, X, profile, segments);
        };
        turn(Rubber, {{-0.7f, 0.72f}, {-1, 0.84f}, {-0.82f, 0.96f}, {0, 1}, {0.82f, 0.96f}, {1, 0.84f}, {0.7f, 0.72f}},
             24);
        if (m_isDirt) Knobs(wheel);
        turn(m_rim, {{-0.72f, 0.74f}, {-0.78f, 0.70f}, {-0.5f, 0.62f}, {0.5f, 0.62f}, {0.78f, 0.70f}, {0.72f, 0.74f}},
             20);
        for (int i = 0; i < m_look.spokes; ++i) {
            const Vec3 out = AngleAxis(360.0f * static_cast<float>(i) / static_cast<float>(m_look.spokes), X) * Y;
            m_mesh.Beam(hub + out * r * 0.1f, hub + out * r * 0.66f, m_look.spokes > 8 ? 0.008f : 0.026f);
        }
        In(m_metal).Lathe(hub, X, {{-w, 0.01f}, {-w, r * 0.16f}, {w, r * 0.16f}, {w, 0.01f}}, 12);
        m_mesh.Lathe(hub + X * w * 0.75f, X, {{0, r * 0.12f}, {0, r * 0.46f}, {0.012f, r * 0.46f}, {0.012f, r * 0.12f}},
                     20); // brake
    }

    void Knobs(const BikeWheel& wheel) {
        constexpr int Count = 22;
        for (int i = 0; i < Count; ++i) {
            const Quat turn = AngleAxis(360.0f * i / Count, X);
            const Vec3 out = turn * Y * 0.022f,
                       centre = wheel.Hub() + turn * Vec3((i % 2 ? 0.45f : -0.45f) * wheel.halfWidth, wheel.radius, 0);
            m_mesh.Beam(centre - out, centre + out, wheel.halfWidth * 0.4f);
        }
    }

    // Half a ring of sheet metal over a wheel, between two angles: 0 = forward, 90 = up.
    void Fender(const Paint& paint, Vec3 hub, float radius, float halfWidth, float from, float to) {
        constexpr int Steps = 7;
        std::vector<Ring> rings;
        for (int i = 0; i <= Steps; ++i) {
            const float t = static_cast<float>(i) / Steps, angle = glm::radians(from + (to - from) * t);
            const float taper = 0.7f + 0.3f * std::sin(t * HalfTurn);
            rings.push_back({hub + Vec3(0, std::sin(angle), std::cos(angle)) * radius, halfWidth * taper, 0.022f, 3});
        }
        In(paint).Loft(rings, X, 12);
    }

    Vec3 LegAt(float side, float part) const { // along the fork, 0 = hub, 1 = head
        return Lerp(m_shape.front.Hub(), m_shape.head, part) + X * side * (m_shape.front.halfWidth + 0.05f);
    }

    void ForkLegs() {
        const float radius = m_isDirt ? 0.045f : 0.038f;
        for (const float side : Sides) In(m_rim).Limb(LegAt(side, 0), LegAt(side, 0.55f), radius, radius, 8);
    }

    void FrontFender() {
        const Vec3 hub = m_shape.front.Hub();
        const float top = m_shape.front.radius;
        if (m_isDirt) // a beak high above the wheel
            In(m_main).Loft({{hub + Vec3(0, top + 0.06f, 0.42f), 0.05f, 0.008f, 3},
                             {hub + Vec3(0, top + 0.13f, 0.1f), 0.10f, 0.016f, 3},
                             {hub + Vec3(0, top + 0.12f, -0.3f), 0.08f, 0.016f, 3}});
        else
            Fender(m_main, hub, top + 0.04f, m_shape.front.halfWidth + 0.03f, m_isChopper ? 60 : 20,
                   m_isChopper ? 160 : 175);
    }

    void Bars() {
        const Vec3 head = m_shape.head, grip = m_shape.grip + Y * m_look.bars, rise = grip - head;
        for (const float side : Sides) {
            const Vec3 end = grip * Vec3(side, 1, 1);
            In(m_metal).Limb(LegAt(side, 0.5f), LegAt(side, 1) + Y * 0.04f, 0.028f, 0.028f, 8);
            In(Dark).Tube(
                Bend(head + Y * 0.05f,
                     head + Vec3(side * grip.x * 0.7f, rise.y * (m_isChopper ? 1.15f : 0.8f), rise.z * 0.3f + 0.03f),
                     {end.x * 0.86f, end.y, end.z}),
                0.018f);
            In(Rubber).Limb({end.x * 0.84f, end.y, end.z}, end + Vec3(side * 0.09f, -0.01f, -0.02f), 0.03f, 0.03f, 8);
            if (!m_isDirt) Mirror(end);
        }
    }

    void Mirror(Vec3 grip) {
        In(m_metal).Beam({grip.x * 0.8f, grip.y, grip.z}, {grip.x * 0.9f, grip.y + 0.14f, grip.z + 0.04f}, 0.008f);
        m_mesh.Ball({grip.x * 0.95f, grip.y + 0.16f, grip.z + 0.04f}, {0.065f, 0.04f, 0.015f}, 8);
    }

    void Headlight() {
        const Vec3 head = m_shape.head;
        if (m_isDirt) { // a plate with a slit of light
            In(Ivory).Box(head + Vec3(0, -0.02f, 0.13f), {0.13f, 0.13f, 0.02f}, 0.02f);
            In(Lamp).Box(head + Vec3(0, -0.03f, 0.152f), {0.07f, 0.045f, 0.012f}, 0.01f);
            return;
        }
        In(m_metal).Lathe(head + Vec3(0, -0.08f, 0.1f), Z, {{0, 0.04f}, {0.05f, 0.11f}, {0.14f, 0.12f}, {0.15f, 0.1f}},
                          16);
        In(Lamp).Lathe(head + Vec3(0, -0.08f, 0.25f), Z, {{0, 0.1f}, {0.02f, 0.06f}, {0.025f, 0.005f}}, 16);
    }

    void Fairing() { // spread like a bat's wings, with a low screen
        const Vec3 head = m_shape.head;
        In(m_main).Loft({{head + Vec3(0, -0.1f, 0.28f), 0.14f, 0.10f, 3},
                         {head + Vec3(0, -0.02f, 0.2f), 0.34f, 0.18f, 3},
                         {head + Vec3(0, 0.03f, 0.07f), 0.40f, 0.17f, 3}});
        In(Lamp).Lathe(head + Vec3(0, -0.06f, 0.27f), Z, {{0, 0.095f}, {0.035f, 0.08f}, {0.045f, 0.005f}}, 16);
        for (const float side : Sides)
            m_mesh.Box(head + Vec3(side * 0.21f, -0.06f, 0.215f), {0.05f, 0.025f, 0.03f}, 0.01f);
        In(Glass).Loft({{head + Vec3(0, 0.12f, 0.19f), 0.30f, 0.012f, 4},
                        {head + Vec3(0, 0.27f, 0.1f), 0.27f, 0.012f, 4},
                        {head + Vec3(0, 0.36f, 0.03f), 0.16f, 0.012f, 4}});
    }

    void SwingArm() {
        const Vec3 hub = m_shape.rear.Hub();
        for (const float side : Sides)
            In(m_rail).Beam(hub + X * side * (m_shape.rear.halfWidth + 0.04f),
                            {side * 0.09f, m_engine.y, m_engine.z - 0.2f}, 0.025f);
    }

    void Engine() {
        In(Steel).Loft({{m_engine + Z * 0.26f, 0.12f, 0.12f, 3.5f},
                        {m_engine, 0.17f, 0.17f, 3.5f},
                        {m_engine - Z * 0.32f, 0.13f, 0.12f, 3.5f}});
        for (const float side : Sides) // covers
            In(m_metal).Lathe(m_engine + Vec3(side * 0.15f, 0, -0.02f), X * side,
                              {{0, 0.13f}, {0.03f, 0.125f}, {0.045f, 0.09f}, {0.05f, 0.005f}}, 16);
        if (m_isDirt) return Cylinder(m_engine + Vec3(0, 0.12f, 0.06f), {0, 0.97f, 0.25f}, 0.26f, 0.11f);
        for (const float side : Sides)
            Cylinder(m_engine + Vec3(0, 0.1f, side * 0.06f), {0, 0.8f, side * 0.55f}, 0.27f, 0.125f);
    }

    void Cylinder(Vec3 foot, Vec3 axis, float length, float radius) {
        axis = Normalise(axis);
        std::vector<Vec2> fins;
        for (int i = 0; i < 4; ++i) {
            const float x = length * static_cast<float>(i) / 4;
            fins.insert(fins.end(), {{x, radius},
                                     {x + length / 8, radius},
                                     {x + length / 8, radius * 0.78f},
                                     {x + length / 4, radius * 0.78f}});
        }
        In(Steel).Lathe(foot, axis, fins, 11);
        In(m_metal).Lathe(foot + axis * length, axis, {{0, radius * 0.95f}, {0.05f, radius * 0.9f}, {0.075f, 0.01f}},
                          14);
    }

    void Frame() {
        const Vec3 head = m_shape.head, seat = m_shape.seat, hub = m_shape.rear.Hub(), peg = m_shape.peg;
        for (const float side : Sides) {
            const float x = side * 0.09f;
            In(m_rail).Tube(Bend({x * 0.4f, head.y - 0.12f, head.z - 0.02f}, {x, 0.16f, m_engine.z + 0.42f},
                                 {x, 0.2f, m_engine.z - 0.1f}),
                            0.026f);
            m_mesh.Tube(Bend({x * 0.5f, head.y - 0.06f, head.z - 0.04f}, {x, seat.y + 0.02f, 0},
                             {x, seat.y - 0.04f, hub.z + 0.05f}),
                        0.028f);
            const Vec3 shock(side * (m_shape.rear.halfWidth + 0.035f), hub.y + 0.02f, hub.z);
            In(m_isDirt ? Ivory : m_metal).Limb(shock, {x * 1.4f, seat.y - 0.05f, hub.z + 0.18f}, 0.032f, 0.032f, 8);
            In(Dark).Limb({side * 0.1f, peg.y - 0.03f, peg.z}, {side * (peg.x + 0.04f), peg.y - 0.03f, peg.z}, 0.02f,
                          0.022f, 6);
        }
    }

    // The tank's skin, moved up and aside: stripes are thin tanks of another colour in it.
    void TankSkin(const Paint& paint, float x, float width, float height, float lift) {
        const float y = m_shape.head.y - (m_isDirt ? 0.03f : 0.06f) + lift, front = m_shape.head.z - 0.1f,
                    back = m_shape.seat.z + 0.26f;
        const auto at = [&](float part, float drop) { return Vec3(x, y - drop, front + (back - front) * part); };
        In(paint).Loft({{at(0, 0), width * 0.45f, height * 0.5f, 2.4f},
                        {at(0.25f, 0), width * 0.95f, height * 0.95f, 2.4f},
                        {at(0.55f, 0.03f), width, height, 2.4f},
                        {{x, (y + m_shape.seat.y + lift) / 2, back - 0.08f}, width * 0.6f, height * 0.6f, 2.4f}});
    }

    void Tank() {
        const float height = m_isDirt ? 0.12f : 0.15f;
        TankSkin(m_main, 0, m_isDirt ? 0.15f : 0.19f, height, 0);
        for (int i = 0; i < m_look.stripes; ++i) {
            const float x = (static_cast<float>(i) - static_cast<float>(m_look.stripes - 1) / 2) * 0.09f;
            TankSkin(m_accent, x, m_look.stripes > 1 ? 0.028f : 0.05f, height, 0.012f - std::abs(x) * 0.25f);
        }
        if (!m_isDirt) // filler cap
            In(m_metal).Lathe({0, m_shape.head.y + 0.08f, m_shape.head.z - 0.28f}, Y,
                              {{0, 0.045f}, {0.03f, 0.04f}, {0.035f, 0.005f}}, 12);
    }

    void DirtBody() {
        const float seat = m_shape.seat.y;
        In(Leather).Loft({{{0, seat + 0.04f, 0.18f}, 0.07f, 0.04f, 3},
                          {{0, seat, -0.1f}, 0.11f, 0.05f, 3},
                          {{0, seat + 0.03f, -0.62f}, 0.09f, 0.035f, 3}});
        for (const float side : Sides) { // radiator shrouds and number plates
            In(m_accent).Loft({{{side * 0.17f, 0.96f, 0.46f}, 0.02f, 0.13f, 3},
                               {{side * 0.20f, 0.88f, 0.28f}, 0.025f, 0.17f, 3},
                               {{side * 0.14f, 0.84f, -0.02f}, 0.02f, 0.07f, 3}});
            In(Ivory).Box({side * 0.15f, seat - 0.12f, -0.42f}, {0.015f, 0.11f, 0.17f}, 0.01f);
        }
        In(m_main).Loft({{{0, seat - 0.02f, -0.35f}, 0.08f, 0.02f, 3},
                         {{0, seat + 0.03f, -0.75f}, 0.10f, 0.018f, 3},
                         {{0, seat + 0.12f, -1.08f}, 0.05f, 0.01f, 3}});
        In(TailLight).Box({0, seat + 0.03f, -0.97f}, {0.06f, 0.022f, 0.025f}, 0.01f);
        In(m_metal).Tube(Bend({0.05f, 0.66f, 0.34f}, {0.24f, 0.3f, 0.42f}, {0.17f, 0.62f, -0.2f}), 0.03f);
        m_mesh.Limb({0.17f, 0.66f, -0.26f}, m_shape.exhaust, 0.045f, 0.06f);
        if (m_look.wing) Wing(seat + 0.2f);
    }

    void RoadBody() {
        const BikeWheel& wheel = m_shape.rear;
        const float from = m_isChopper ? 60 : 35, to = m_isChopper ? 175 : 190;
        Fender(m_main, wheel.Hub(), wheel.radius + 0.06f, wheel.halfWidth + 0.05f, from, to);
        if (m_look.stripes) Fender(m_accent, wheel.Hub() + Y * 0.012f, wheel.radius + 0.065f, 0.05f, from + 3, to - 3);
        Saddle();
        for (const float side : Sides) {
            Exhausts(side);
            if (m_look.bags) Bag(side);
        }
        if (m_look.backrest) Backrest();
        if (m_look.spikes) Spikes();
        if (m_look.wing) Wing(m_shape.seat.y + 0.42f);
        Plate();
    }

    void Saddle() {
        const Vec3 seat = m_shape.seat;
        In(Leather).Loft({{seat + Vec3(0, 0.02f, 0.32f), 0.09f, 0.05f, 3},
                          {seat, 0.20f, 0.07f, 3},
                          {seat + Vec3(0, 0.08f, -0.24f), 0.17f, 0.07f, 3},
                          {seat + Vec3(0, 0.14f, m_isChopper ? -0.34f : -0.6f), 0.12f, 0.05f, 3}});
    }

    void Exhausts(float side) {
        const Vec3 end = m_shape.exhaust * Vec3(side, 1, 1) + X * side * 0.02f;
        for (int i = 0; i < m_look.pipes; ++i) {
            const float rise = static_cast<float>(i) * 0.10f;
            In(m_metal).Tube(Bend(m_engine + Vec3(side * 0.12f, 0.24f, i % 2 ? -0.2f : 0.22f),
                                  {side * 0.38f, 0.22f + rise, m_engine.z + 0.1f}, {end.x, end.y + rise, -0.3f}),
                             0.034f);
            m_mesh.Limb({end.x, end.y + rise, -0.3f}, {end.x, end.y + rise + 0.02f, end.z}, 0.042f, 0.055f);
        }
    }

    void Bag(float side) {
        In(m_main).Loft({{{side * 0.34f, 0.66f, -0.48f}, 0.10f, 0.12f, 4},
                         {{side * 0.35f, 0.66f, -0.8f}, 0.12f, 0.16f, 4},
                         {{side * 0.33f, 0.67f, -1.14f}, 0.09f, 0.12f, 4}});
        In(m_accent).Box({side * 0.455f, 0.66f, -0.8f}, {0.015f, 0.03f, 0.26f}, 0.008f);
        In(TailLight).Box({side * 0.33f, 0.72f, -1.15f}, {0.07f, 0.022f, 0.025f}, 0.008f);
    }

    void Backrest() {
        for (const float side : Sides)
            In(m_metal).Tube(Bend({side * 0.13f, 0.7f, -0.72f}, {side * 0.14f, 1.08f, -0.84f}, {0, 1.16f, -0.92f}),
                             0.016f);
        In(Leather).Loft({{{0, 0.82f, -0.78f}, 0.09f, 0.03f, 3}, {{0, 1.05f, -0.86f}, 0.07f, 0.03f, 3}});
    }

    void Spikes() { // along the rear fender
        for (int i = 0; i < 5; ++i) {
            const Vec3 out = AngleAxis(-20.0f * static_cast<float>(i) + 5, X) * Y;
            In(m_metal).Lathe(m_shape.rear.Hub() + out * (m_shape.rear.radius + 0.07f), out,
                              {{0, 0.035f}, {0.12f, 0.002f}}, 6);
        }
    }

    void Wing(float height) {
        const float back = m_shape.rear.ahead - 0.34f;
        In(m_accent).Box({0, height, back}, {0.30f, 0.012f, 0.09f}, 0.01f);
        for (const float side : Sides) {
            In(Dark).Box({side * 0.30f, height, back}, {0.012f, 0.06f, 0.11f}, 0.01f);
            m_mesh.Beam({side * 0.10f, height, back}, {side * 0.08f, height - 0.24f, back + 0.12f}, 0.014f);
        }
    }

    void Plate() { // with a light above it
        const float height = m_shape.rear.radius, back = m_shape.rear.ahead - m_shape.rear.radius;
        In(TailLight).Box({0, height + 0.36f, back + 0.02f}, {0.10f, 0.03f, 0.03f}, 0.01f);
        In(Dark).Box({0, height + 0.20f, back - 0.065f}, {0.115f, 0.075f, 0.012f}, 0.008f);
        In(Ivory).Box({0, height + 0.20f, back - 0.078f}, {0.10f, 0.06f, 0.006f});
        for (const float x : {-0.052f, 0.0f, 0.052f})
            In(Dark).Box({x, height + 0.20f, back - 0.086f}, {0.016f, 0.034f, 0.003f});
    }

    // Strips on the tank: more with more wear.
    void Tape() {
        const Vec3 tank(0, m_shape.head.y - 0.05f, m_shape.head.z - 0.30f);
        for (int i = 0; i < m_state.wear; ++i)
            for (const float turn : {38.0f, -34.0f}) {
                const float side = (i % 2 ? 1.0f : -1.0f) * (m_isDirt ? 0.145f : 0.180f);
                const Vec3 place = tank + Vec3(side, -0.02f, -0.10f * static_cast<float>(i)),
                           way = AngleAxis(turn, X) * Z * 0.085f;
                In(WhiteTape).Beam(place - way, place + way, 0.016f);
            }
    }

    // Wear: dust, most of it low down. Gleam: polish, and gold instead of chrome.
    void Age(Mesh::Vertex& vertex) const {
        const Pose rest = BikeMesh::RestOf(m_look.kind, vertex.hold.bone);
        const Vec3 place = rest.position + rest.rotation * vertex.position;
        const auto wear = static_cast<float>(m_state.wear) / 3, gleam = static_cast<float>(m_state.gleam) / 3;
        const bool isWheel = vertex.hold.bone == BikeMesh::FrontWheel || vertex.hold.bone == BikeMesh::RearWheel;
        const bool isPolished = vertex.gloss > 0.2f, isMetal = vertex.gloss > 0.8f;
        if (isMetal) vertex.colour = Lerp(vertex.colour, Hex(0xFFB62E), 0.85f * gleam);
        if (isPolished && isWheel) vertex.glow = 0.45f * gleam;
        if (isPolished) vertex.gloss = Lerp(vertex.gloss, 1, 0.35f * gleam);
        const float blot = 0.5f + 0.5f * std::sin(place.x * 31 + place.y * 17) * std::sin(place.z * 23 - place.y * 11);
        const float dust = Clamp01(wear * (0.35f + 0.65f * blot) * (1.35f - 0.75f * place.y));
        if (vertex.glow < 0.5f) vertex.colour = Lerp(vertex.colour, Hex(0x9C7A58), 0.8f * dust);
        vertex.gloss *= 1 - 0.75f * dust;
    }

    const BikeLook& m_look;
    const BikeState m_state;
    const BikeShape& m_shape;
    const bool m_isDirt, m_isChopper;
    const Vec3 m_engine; // its middle
    const Paint m_main, m_accent, m_metal;
    const Paint m_rim, m_rail; // of wheels and fork; of frame and swing arm
    MeshBuilder m_mesh;
};

} // namespace

const BikeShape& ShapeOf(PLAYER_BIKE_CLASS kind) {
    switch (kind) {
    case PLAYER_BIKE_CLASS::eCRUSIER: return Cruiser;
    case PLAYER_BIKE_CLASS::eDIRTBIKE: return DirtBike;
    default: return Chopper;
    }
}

Pose BikeMesh::RestOf(PLAYER_BIKE_CLASS kind, int part) {
    const BikeShape& shape = ShapeOf(kind);
    const Vec3 axis = Normalise(shape.head - shape.front.Hub());
    const Quat steering = AngleAxis(glm::degrees(std::atan2(axis.z, axis.y)), X);
    switch (part) {
    case Handle: return {shape.head, steering};
    case FrontAxel:
    case FrontWheel: return {shape.front.Hub(), steering};
    case RearAxel:
    case RearWheel: return {shape.rear.Hub()};
    default: return {};
    }
}

MeshRef BikeMesh::Make(const BikeLook& look, float detail, BikeState state) {
    return Builder(look, detail, state).Make();
}
