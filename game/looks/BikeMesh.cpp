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
    TailLight{Hex(0xFF2A3C), 0.2f, 2.6f}, Glass{Hex(0x52E0DC), 0.7f, 0.25f};

const BikeShape Shapes[] = {
    {0.41f,
     0.075f,
     0.38f,
     0.155f,
     {0, 0.41f, 1.18f},
     {0, 0.38f, -0.78f},
     {0, 1.06f, 0.46f},
     {0, 0.66f, -0.36f},
     {0.40f, 1.13f, 0.18f},
     {0.33f, 0.42f, 0.50f},
     {0.24f, 0.34f, -0.92f}},
    {0.38f,
     0.115f,
     0.38f,
     0.15f,
     {0, 0.38f, 0.92f},
     {0, 0.38f, -0.80f},
     {0, 1.02f, 0.58f},
     {0, 0.76f, -0.30f},
     {0.42f, 1.15f, 0.26f},
     {0.34f, 0.36f, 0.20f},
     {0.30f, 0.32f, -0.98f}},
    {0.43f,
     0.062f,
     0.40f,
     0.085f,
     {0, 0.43f, 0.82f},
     {0, 0.40f, -0.70f},
     {0, 1.14f, 0.50f},
     {0, 0.94f, -0.16f},
     {0.42f, 1.26f, 0.30f},
     {0.24f, 0.44f, -0.10f},
     {0.17f, 0.82f, -0.72f}},
};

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
          m_isDirt(look.kind == PLAYER_BIKE_CLASS::eDIRTBIKE),
          m_isChopper(look.kind == PLAYER_BIKE_CLASS::eCHOPPER), m_main{ReadColour(look.main), 0.30f},
          m_accent{ReadColour(look.accent), 0.28f}, m_metal{ReadColour(look.metal), 0.85f}, m_mesh(detail),
          m_engine(0, m_isDirt ? 0.42f : 0.36f, m_isDirt ? 0.12f : 0.16f) {}

    MeshRef Make() {
        Begin(BikeMesh::FrontWheel);
        Wheel(m_shape.frontHub, m_shape.frontRadius, m_shape.frontHalfWidth);
        Begin(BikeMesh::RearWheel);
        Wheel(m_shape.rearHub, m_shape.rearRadius, m_shape.rearHalfWidth);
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
    void Begin(int part) {
        const Pose rest = BikeMesh::RestOf(m_look.kind, part);
        const Quat back = glm::conjugate(rest.rotation);
        m_mesh.SetBone(part);
        m_mesh.Place(back * -rest.position, back);
    }

    // Wear: dust, most of it low down. Gleam: polish, and gold instead of chrome.
    void Age(Mesh::Vertex& vertex) const {
        const Pose rest = BikeMesh::RestOf(m_look.kind, vertex.hold.bone);
        const Vec3 place = rest.position + rest.rotation * vertex.position;
        const auto wear = static_cast<float>(m_state.wear) / 3, gleam = static_cast<float>(m_state.gleam) / 3;
        const bool isMetal = vertex.gloss > 0.8f;
        if (isMetal) vertex.colour = Lerp(vertex.colour, Hex(0xFFB62E), 0.85f * gleam);
        const bool isWheel = vertex.hold.bone == BikeMesh::FrontWheel || vertex.hold.bone == BikeMesh::RearWheel;
        if (isWheel && vertex.gloss > 0.2f) vertex.glow = 0.45f * gleam;
        if (vertex.gloss > 0.2f) vertex.gloss = Lerp(vertex.gloss, 1, 0.35f * gleam);
        const float blot = 0.5f + 0.5f * std::sin(place.x * 31 + place.y * 17) * std::sin(place.z * 23 - place.y * 11);
        const float dust = Clamp01(wear * (0.35f + 0.65f * blot) * (1.35f - 0.75f * place.y));
        if (vertex.glow < 0.5f) vertex.colour = Lerp(vertex.colour, Hex(0x9C7A58), 0.8f * dust);
        vertex.gloss *= 1 - 0.75f * dust;
    }

    // Strips of tape on the tank: more with more wear.
    void Tape() {
        const Vec3 tank(0, m_shape.head.y - 0.05f, m_shape.head.z - 0.30f);
        m_mesh.SetPaint({Hex(0xD8DCE8), 0.25f});
        for (int i = 0; i < m_state.wear; ++i) {
            const float side = i % 2 ? 1.0f : -1.0f;
            for (const float turn : {38.0f, -34.0f}) {
                const Vec3 place =
                    tank + Vec3(side * (m_isDirt ? 0.145f : 0.180f), -0.02f, -0.10f * static_cast<float>(i));
                const Vec3 way = AngleAxis(turn, X) * Z * 0.085f;
                m_mesh.Beam(place - way, place + way, 0.016f);
            }
        }
    }

    void Wheel(Vec3 hub, float r, float w) {
        m_mesh.SetPaint(Rubber);
        m_mesh.Lathe(hub, X,
                     {{-w * 0.7f, r * 0.72f},
                      {-w, r * 0.84f},
                      {-w * 0.82f, r * 0.96f},
                      {0, r},
                      {w * 0.82f, r * 0.96f},
                      {w, r * 0.84f},
                      {w * 0.7f, r * 0.72f}},
                     24);
        if (m_isDirt) Knobs(hub, r, w);
        const Paint& rim = m_isDirt ? m_accent : m_metal;
        m_mesh.SetPaint(rim);
        m_mesh.Lathe(hub, X,
                     {{-w * 0.72f, r * 0.74f},
                      {-w * 0.78f, r * 0.70f},
                      {-w * 0.5f, r * 0.62f},
                      {w * 0.5f, r * 0.62f},
                      {w * 0.78f, r * 0.70f},
                      {w * 0.72f, r * 0.74f}},
                     20);
        for (int i = 0; i < m_look.spokes; ++i) {
            const Vec3 out = AngleAxis(360.0f * static_cast<float>(i) / static_cast<float>(m_look.spokes), X) * Y;
            m_mesh.Beam(hub + out * r * 0.1f, hub + out * r * 0.66f, m_look.spokes > 8 ? 0.008f : 0.026f);
        }
        m_mesh.SetPaint(m_metal);
        m_mesh.Lathe(hub, X, {{-w, 0.01f}, {-w, r * 0.16f}, {w, r * 0.16f}, {w, 0.01f}}, 12);
        m_mesh.Lathe(hub + X * w * 0.75f, X, {{0, r * 0.12f}, {0, r * 0.46f}, {0.012f, r * 0.46f}, {0.012f, r * 0.12f}},
                     20); // brake
    }

    void Knobs(Vec3 hub, float r, float w) {
        constexpr int Count = 22;
        for (int i = 0; i < Count; ++i) {
            const Quat turn = AngleAxis(360.0f * i / Count, X);
            const Vec3 centre = hub + turn * Vec3((i % 2 ? 0.45f : -0.45f) * w, r, 0), out = turn * Y * 0.022f;
            m_mesh.Beam(centre - out, centre + out, w * 0.4f);
        }
    }

    // Half a ring of sheet metal over a wheel, between two angles: 0 = forward, 90 = up.
    void Fender(Vec3 hub, float radius, float halfWidth, float from, float to) {
        constexpr int Steps = 7;
        std::vector<Ring> rings;
        for (int i = 0; i <= Steps; ++i) {
            const float t = static_cast<float>(i) / Steps, angle = glm::radians(from + (to - from) * t);
            const float taper = 0.7f + 0.3f * std::sin(t * 3.1416f);
            rings.push_back({hub + Vec3(0, std::sin(angle), std::cos(angle)) * radius, halfWidth * taper, 0.022f, 3});
        }
        m_mesh.Loft(rings, X, 12);
    }

    Vec3 LegAt(float side, float part) const { // along the fork, 0 = hub, 1 = head
        return Lerp(m_shape.frontHub, m_shape.head, part) + X * side * (m_shape.frontHalfWidth + 0.05f);
    }

    void ForkLegs() {
        const float radius = m_isDirt ? 0.045f : 0.038f;
        m_mesh.SetPaint(m_isDirt ? m_accent : m_metal);
        for (const float side : Sides) m_mesh.Limb(LegAt(side, 0), LegAt(side, 0.55f), radius, radius, 8);
    }

    void FrontFender() {
        m_mesh.SetPaint(m_main);
        const Vec3 hub = m_shape.frontHub;
        if (!m_isDirt)
            return Fender(hub, m_shape.frontRadius + 0.04f, m_shape.frontHalfWidth + 0.03f, m_isChopper ? 60 : 20,
                          m_isChopper ? 160 : 175);
        const float top = m_shape.frontRadius;
        m_mesh.Loft({{hub + Vec3(0, top + 0.06f, 0.42f), 0.05f, 0.008f, 3},
                     {hub + Vec3(0, top + 0.13f, 0.1f), 0.10f, 0.016f, 3},
                     {hub + Vec3(0, top + 0.12f, -0.3f), 0.08f, 0.016f, 3}});
    }

    void Bars() {
        const Vec3 head = m_shape.head, grip = m_shape.grip + Y * m_look.bars;
        for (const float side : Sides) {
            const Vec3 end = grip * Vec3(side, 1, 1);
            m_mesh.SetPaint(m_metal);
            m_mesh.Limb(LegAt(side, 0.5f), LegAt(side, 1) + Y * 0.04f, 0.028f, 0.028f, 8);
            m_mesh.SetPaint(Dark);
            const Vec3 rise = grip - head;
            m_mesh.Tube(
                Bend(head + Y * 0.05f,
                     head + Vec3(side * grip.x * 0.7f, rise.y * (m_isChopper ? 1.15f : 0.8f), rise.z * 0.3f + 0.03f),
                     {end.x * 0.86f, end.y, end.z}),
                0.018f);
            m_mesh.SetPaint(Rubber);
            m_mesh.Limb({end.x * 0.84f, end.y, end.z}, end + Vec3(side * 0.09f, -0.01f, -0.02f), 0.03f, 0.03f, 8);
            if (m_isDirt) continue;
            m_mesh.SetPaint(m_metal); // mirrors
            m_mesh.Beam({end.x * 0.8f, end.y, end.z}, {end.x * 0.9f, end.y + 0.14f, end.z + 0.04f}, 0.008f);
            m_mesh.Ball({end.x * 0.95f, end.y + 0.16f, end.z + 0.04f}, {0.065f, 0.04f, 0.015f}, 8);
        }
    }

    void Headlight() {
        const Vec3 head = m_shape.head;
        if (m_isDirt) { // a plate with a slit of light
            m_mesh.SetPaint(Ivory);
            m_mesh.Box(head + Vec3(0, -0.02f, 0.13f), {0.13f, 0.13f, 0.02f}, 0.02f);
            m_mesh.SetPaint(Lamp);
            m_mesh.Box(head + Vec3(0, -0.03f, 0.152f), {0.07f, 0.045f, 0.012f}, 0.01f);
            return;
        }
        m_mesh.SetPaint(m_metal);
        m_mesh.Lathe(head + Vec3(0, -0.08f, 0.1f), Z, {{0, 0.04f}, {0.05f, 0.11f}, {0.14f, 0.12f}, {0.15f, 0.1f}}, 16);
        m_mesh.SetPaint(Lamp);
        m_mesh.Lathe(head + Vec3(0, -0.08f, 0.25f), Z, {{0, 0.1f}, {0.02f, 0.06f}, {0.025f, 0.005f}}, 16);
    }

    void Fairing() { // spread like a bat's wings, with a low screen
        const Vec3 head = m_shape.head;
        m_mesh.SetPaint(m_main);
        m_mesh.Loft({{head + Vec3(0, -0.1f, 0.28f), 0.14f, 0.10f, 3},
                     {head + Vec3(0, -0.02f, 0.2f), 0.34f, 0.18f, 3},
                     {head + Vec3(0, 0.03f, 0.07f), 0.40f, 0.17f, 3}});
        m_mesh.SetPaint(Lamp);
        m_mesh.Lathe(head + Vec3(0, -0.06f, 0.27f), Z, {{0, 0.095f}, {0.035f, 0.08f}, {0.045f, 0.005f}}, 16);
        for (const float side : Sides)
            m_mesh.Box(head + Vec3(side * 0.21f, -0.06f, 0.215f), {0.05f, 0.025f, 0.03f}, 0.01f);
        m_mesh.SetPaint(Glass);
        m_mesh.Loft({{head + Vec3(0, 0.12f, 0.19f), 0.30f, 0.012f, 4},
                     {head + Vec3(0, 0.27f, 0.1f), 0.27f, 0.012f, 4},
                     {head + Vec3(0, 0.36f, 0.03f), 0.16f, 0.012f, 4}});
    }

    void SwingArm() {
        const Vec3 hub = m_shape.rearHub;
        m_mesh.SetPaint(m_isDirt ? m_accent : Dark);
        for (const float side : Sides)
            m_mesh.Beam(hub + X * side * (m_shape.rearHalfWidth + 0.04f), {side * 0.09f, m_engine.y, m_engine.z - 0.2f},
                        0.025f);
    }

    void Engine() {
        m_mesh.SetPaint(Steel);
        m_mesh.Loft({{m_engine + Z * 0.26f, 0.12f, 0.12f, 3.5f},
                     {m_engine, 0.17f, 0.17f, 3.5f},
                     {m_engine - Z * 0.32f, 0.13f, 0.12f, 3.5f}});
        m_mesh.SetPaint(m_metal);
        for (const float side : Sides)
            m_mesh.Lathe(m_engine + Vec3(side * 0.15f, 0, -0.02f), X * side,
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
        m_mesh.SetPaint(Steel);
        m_mesh.Lathe(foot, axis, fins, 11);
        m_mesh.SetPaint(m_metal);
        m_mesh.Lathe(foot + axis * length, axis, {{0, radius * 0.95f}, {0.05f, radius * 0.9f}, {0.075f, 0.01f}}, 14);
    }

    void Frame() {
        const BikeShape& s = m_shape;
        const Paint rail = m_isDirt ? m_accent : Dark;
        for (const float side : Sides) {
            const float x = side * 0.09f;
            m_mesh.SetPaint(rail);
            m_mesh.Tube(Bend({x * 0.4f, s.head.y - 0.12f, s.head.z - 0.02f}, {x, 0.16f, m_engine.z + 0.42f},
                             {x, 0.2f, m_engine.z - 0.1f}),
                        0.026f);
            m_mesh.Tube(Bend({x * 0.5f, s.head.y - 0.06f, s.head.z - 0.04f}, {x, s.seat.y + 0.02f, 0},
                             {x, s.seat.y - 0.04f, s.rearHub.z + 0.05f}),
                        0.028f);
            m_mesh.SetPaint(m_isDirt ? Ivory : m_metal); // shock absorbers
            m_mesh.Limb({side * (s.rearHalfWidth + 0.035f), s.rearHub.y + 0.02f, s.rearHub.z},
                        {x * 1.4f, s.seat.y - 0.05f, s.rearHub.z + 0.18f}, 0.032f, 0.032f, 8);
            m_mesh.SetPaint(Dark); // foot pegs
            m_mesh.Limb({side * 0.1f, s.peg.y - 0.03f, s.peg.z}, {side * (s.peg.x + 0.04f), s.peg.y - 0.03f, s.peg.z},
                        0.02f, 0.022f, 6);
        }
    }

    // The tank's skin, moved up and aside: stripes are thin tanks of another colour in it.
    void TankSkin(float x, float width, float height, float lift) {
        const float y = m_shape.head.y - (m_isDirt ? 0.03f : 0.06f) + lift, front = m_shape.head.z - 0.1f,
                    back = m_shape.seat.z + 0.26f;
        const auto at = [&](float part, float drop) { return Vec3(x, y - drop, front + (back - front) * part); };
        m_mesh.Loft({{at(0, 0), width * 0.45f, height * 0.5f, 2.4f},
                     {at(0.25f, 0), width * 0.95f, height * 0.95f, 2.4f},
                     {at(0.55f, 0.03f), width, height, 2.4f},
                     {{x, (y + m_shape.seat.y + lift) / 2, back - 0.08f}, width * 0.6f, height * 0.6f, 2.4f}});
    }

    void Tank() {
        const float height = m_isDirt ? 0.12f : 0.15f;
        m_mesh.SetPaint(m_main);
        TankSkin(0, m_isDirt ? 0.15f : 0.19f, height, 0);
        m_mesh.SetPaint(m_accent);
        for (int i = 0; i < m_look.stripes; ++i) {
            const float x = (static_cast<float>(i) - static_cast<float>(m_look.stripes - 1) / 2) * 0.09f;
            TankSkin(x, m_look.stripes > 1 ? 0.028f : 0.05f, height, 0.012f - std::abs(x) * 0.25f);
        }
        if (m_isDirt) return;
        m_mesh.SetPaint(m_metal); // filler cap
        m_mesh.Lathe({0, m_shape.head.y + 0.08f, m_shape.head.z - 0.28f}, Y,
                     {{0, 0.045f}, {0.03f, 0.04f}, {0.035f, 0.005f}}, 12);
    }

    void DirtBody() {
        const float seat = m_shape.seat.y;
        m_mesh.SetPaint(Leather);
        m_mesh.Loft({{{0, seat + 0.04f, 0.18f}, 0.07f, 0.04f, 3},
                     {{0, seat, -0.1f}, 0.11f, 0.05f, 3},
                     {{0, seat + 0.03f, -0.62f}, 0.09f, 0.035f, 3}});
        for (const float side : Sides) { // radiator shrouds and number plates
            m_mesh.SetPaint(m_accent);
            m_mesh.Loft({{{side * 0.17f, 0.96f, 0.46f}, 0.02f, 0.13f, 3},
                         {{side * 0.20f, 0.88f, 0.28f}, 0.025f, 0.17f, 3},
                         {{side * 0.14f, 0.84f, -0.02f}, 0.02f, 0.07f, 3}});
            m_mesh.SetPaint(Ivory);
            m_mesh.Box({side * 0.15f, seat - 0.12f, -0.42f}, {0.015f, 0.11f, 0.17f}, 0.01f);
        }
        m_mesh.SetPaint(m_main);
        m_mesh.Loft({{{0, seat - 0.02f, -0.35f}, 0.08f, 0.02f, 3},
                     {{0, seat + 0.03f, -0.75f}, 0.10f, 0.018f, 3},
                     {{0, seat + 0.12f, -1.08f}, 0.05f, 0.01f, 3}});
        m_mesh.SetPaint(TailLight);
        m_mesh.Box({0, seat + 0.03f, -0.97f}, {0.06f, 0.022f, 0.025f}, 0.01f);
        m_mesh.SetPaint(m_metal);
        m_mesh.Tube(Bend({0.05f, 0.66f, 0.34f}, {0.24f, 0.3f, 0.42f}, {0.17f, 0.62f, -0.2f}), 0.03f);
        m_mesh.Limb({0.17f, 0.66f, -0.26f}, m_shape.exhaust, 0.045f, 0.06f);
        if (m_look.wing) Wing(seat + 0.2f);
    }

    void RoadBody() {
        const BikeShape& s = m_shape;
        const float from = m_isChopper ? 60 : 35, to = m_isChopper ? 175 : 190;
        m_mesh.SetPaint(m_main);
        Fender(s.rearHub, s.rearRadius + 0.06f, s.rearHalfWidth + 0.05f, from, to);
        m_mesh.SetPaint(m_accent);
        if (m_look.stripes) Fender(s.rearHub + Y * 0.012f, s.rearRadius + 0.065f, 0.05f, from + 3, to - 3);
        Saddle();
        for (const float side : Sides) {
            Exhausts(side);
            if (m_look.bags) Bag(side);
        }
        if (m_look.backrest) Backrest();
        if (m_look.spikes) Spikes();
        if (m_look.wing) Wing(s.seat.y + 0.42f);
        Plate();
    }

    void Saddle() {
        const Vec3 seat = m_shape.seat;
        m_mesh.SetPaint(Leather);
        m_mesh.Loft({{seat + Vec3(0, 0.02f, 0.32f), 0.09f, 0.05f, 3},
                     {seat, 0.20f, 0.07f, 3},
                     {seat + Vec3(0, 0.08f, -0.24f), 0.17f, 0.07f, 3},
                     {seat + Vec3(0, 0.14f, m_isChopper ? -0.34f : -0.6f), 0.12f, 0.05f, 3}});
    }

    void Exhausts(float side) {
        const Vec3 end = m_shape.exhaust * Vec3(side, 1, 1) + X * side * 0.02f;
        m_mesh.SetPaint(m_metal);
        for (int i = 0; i < m_look.pipes; ++i) {
            const float rise = static_cast<float>(i) * 0.10f;
            m_mesh.Tube(Bend(m_engine + Vec3(side * 0.12f, 0.24f, i % 2 ? -0.2f : 0.22f),
                             {side * 0.38f, 0.22f + rise, m_engine.z + 0.1f}, {end.x, end.y + rise, -0.3f}),
                        0.034f);
            m_mesh.Limb({end.x, end.y + rise, -0.3f}, {end.x, end.y + rise + 0.02f, end.z}, 0.042f, 0.055f);
        }
    }

    void Bag(float side) {
        m_mesh.SetPaint(m_main);
        m_mesh.Loft({{{side * 0.34f, 0.66f, -0.48f}, 0.10f, 0.12f, 4},
                     {{side * 0.35f, 0.66f, -0.8f}, 0.12f, 0.16f, 4},
                     {{side * 0.33f, 0.67f, -1.14f}, 0.09f, 0.12f, 4}});
        m_mesh.SetPaint(m_accent);
        m_mesh.Box({side * 0.455f, 0.66f, -0.8f}, {0.015f, 0.03f, 0.26f}, 0.008f);
        m_mesh.SetPaint(TailLight);
        m_mesh.Box({side * 0.33f, 0.72f, -1.15f}, {0.07f, 0.022f, 0.025f}, 0.008f);
    }

    void Backrest() {
        m_mesh.SetPaint(m_metal);
        for (const float side : Sides)
            m_mesh.Tube(Bend({side * 0.13f, 0.7f, -0.72f}, {side * 0.14f, 1.08f, -0.84f}, {0, 1.16f, -0.92f}), 0.016f);
        m_mesh.SetPaint(Leather);
        m_mesh.Loft({{{0, 0.82f, -0.78f}, 0.09f, 0.03f, 3}, {{0, 1.05f, -0.86f}, 0.07f, 0.03f, 3}});
    }

    void Spikes() { // along the rear fender
        m_mesh.SetPaint(m_metal);
        for (int i = 0; i < 5; ++i) {
            const Vec3 out = AngleAxis(-20.0f * static_cast<float>(i) + 5, X) * Y;
            m_mesh.Lathe(m_shape.rearHub + out * (m_shape.rearRadius + 0.07f), out, {{0, 0.035f}, {0.12f, 0.002f}}, 6);
        }
    }

    void Wing(float height) {
        const float back = m_shape.rearHub.z - 0.34f;
        m_mesh.SetPaint(m_accent);
        m_mesh.Box({0, height, back}, {0.30f, 0.012f, 0.09f}, 0.01f);
        m_mesh.SetPaint(Dark);
        for (const float side : Sides) {
            m_mesh.Box({side * 0.30f, height, back}, {0.012f, 0.06f, 0.11f}, 0.01f);
            m_mesh.Beam({side * 0.10f, height, back}, {side * 0.08f, height - 0.24f, back + 0.12f}, 0.014f);
        }
    }

    void Plate() {
        const float height = m_shape.rearHub.y, back = m_shape.rearHub.z - m_shape.rearRadius;
        m_mesh.SetPaint(TailLight);
        m_mesh.Box({0, height + 0.36f, back + 0.02f}, {0.10f, 0.03f, 0.03f}, 0.01f);
        m_mesh.SetPaint(Dark);
        m_mesh.Box({0, height + 0.20f, back - 0.065f}, {0.115f, 0.075f, 0.012f}, 0.008f);
        m_mesh.SetPaint(Ivory);
        m_mesh.Box({0, height + 0.20f, back - 0.078f}, {0.10f, 0.06f, 0.006f});
        m_mesh.SetPaint(Dark);
        for (const float x : {-0.052f, 0.0f, 0.052f})
            m_mesh.Box({x, height + 0.20f, back - 0.086f}, {0.016f, 0.034f, 0.003f});
    }

    const BikeLook& m_look;
    const BikeState m_state;
    const BikeShape& m_shape;
    bool m_isDirt, m_isChopper;
    Paint m_main, m_accent, m_metal;
    MeshBuilder m_mesh;
    Vec3 m_engine; // its middle
};

} // namespace

const BikeShape& ShapeOf(PLAYER_BIKE_CLASS kind) { return Shapes[static_cast<std::size_t>(kind) % std::size(Shapes)]; }

Pose BikeMesh::RestOf(PLAYER_BIKE_CLASS kind, int part) {
    const BikeShape& shape = ShapeOf(kind);
    const Vec3 axis = Normalise(shape.head - shape.frontHub);
    const Quat steering = AngleAxis(glm::degrees(std::atan2(axis.z, axis.y)), X);
    switch (part) {
    case Handle: return {shape.head, steering};
    case FrontAxel:
    case FrontWheel: return {shape.frontHub, steering};
    case RearAxel:
    case RearWheel: return {shape.rearHub};
    default: return {};
    }
}

MeshRef BikeMesh::Make(const BikeLook& look, float detail, BikeState state) {
    return Builder(look, detail, state).Make();
}

// Three flames in one another: red outside, white at the pipe.
MeshRef BikeMesh::MakeFlame() {
    struct Layer {
        float radius, length;
        Colour hot, cool;
        float glow;
    };
    MeshBuilder mesh;
    for (const Layer& layer : {Layer{0.13f, 1.75f, Hex(0xFF7A1E), Hex(0x701018), 0.8f},
                               Layer{0.085f, 1.0f, Hex(0xFFC040), Hex(0xE04010), 0.9f},
                               Layer{0.05f, 0.55f, Hex(0xFFF6D8), Hex(0x60A0FF), 1.0f}}) {
        const auto part = [](int row) { return static_cast<float>(row) / 6; };
        mesh.AddNet(
            7, 9,
            [&](int row, int column) {
                const float t = part(row), angle = 6.2832f * static_cast<float>(column) / 8,
                            wide = layer.radius * std::sqrt(t * 2 + 0.16f) * (1 - t) * 1.35f;
                return Vec3(std::cos(angle) * wide, std::sin(angle) * wide, -t * layer.length);
            },
            [&](int row, int) {
                const float t = part(row);
                return Paint{Lerp(layer.hot, layer.cool, t), 0, layer.glow * (1 - t * t)};
            },
            false);
    }
    return mesh.Build("glow");
}
