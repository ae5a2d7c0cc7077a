/*
 * Builds one mesh out of many small solids, each bound to its own bone, and moves those bones
 * along thrown paths. The bones are the object's children, so child i carries piece i. Enabling
 * the component draws a random flight for each child, and every late frame then works out the
 * poses from the time since that moment, not from the frame before.
 */
#include "Pieces.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Chance.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace engine;

namespace {

// Of 0.8 s the last 0.2 s: at 0.7 s part is 0.875, and the size (1 - 0.875) / 0.25 = 0.5.
constexpr float Vanishing = 0.25f;          // the last part of their time, in which they shrink
constexpr float TooNear = 1, FarEnough = 2; // metres from the camera: a ribbon right before it would cover the picture

void AddPiece(MeshBuilder& mesh, const std::string& shape, float size, const Colour& colour) {
    if (shape == "coin") {
        mesh.SetPaint({colour, 0.45f, 0.6f});
        mesh.Lathe({0, 0, 0}, {0, 0, 1},
                   {{-0.12f * size, 0}, {-0.12f * size, size}, {0.12f * size, size}, {0.12f * size, 0}}, 10);
        return;
    }
    mesh.SetPaint({colour, shape == "bolt" ? 0.8f : 0.1f, 0.5f});
    if (shape == "note") mesh.Box({0, 0, 0}, {size, size * 0.5f, 0.01f});
    else if (shape == "ribbon") mesh.Box({0, 0, 0}, {size * 0.35f, size, 0.008f});
    else if (shape == "bolt") mesh.Box({0, 0, 0}, {size * 0.35f, size, size * 0.35f});
    else if (shape == "shard") mesh.Limb({0, -size, 0}, {0, size, 0}, size * 0.4f, 0.01f, 4);
    else throw std::runtime_error("assets/looks/effects.json: there is no piece called " + shape);
}

} // namespace

// Colours are dealt in turn: with three of them, piece 3 gets the first again. Unless count is 0
// there must be at least one.
MeshRef MakePieces(const std::string& shape, const std::vector<Colour>& colours, float size, int count) {
    MeshBuilder mesh;
    for (int i = 0; i < count; ++i) {
        mesh.SetBone(i);
        AddPiece(mesh, shape, size, colours.at(static_cast<std::size_t>(i) % colours.size()));
    }
    return mesh.Build("lit", count);
}

void Pieces::OnEnable() {
    m_began = GetWorld().m_time;
    m_flights.resize(GetObject().GetChildCount());
    for (Flight& flight : m_flights) {
        // The square root spreads the pieces over the cone instead of crowding them at its middle:
        // a draw of 0.25 already gives half the angle.
        const float around = Chance(0, FullTurn), cone = glm::radians(m_angle) * std::sqrt(Chance(0, 1));
        const Vec3 way(std::sin(cone) * std::cos(around), std::cos(cone), std::sin(cone) * std::sin(around));
        flight.velocity = m_way * way * Chance(m_speedLow, m_speedHigh);
        flight.axis = Normalise({Chance(-1, 1), Chance(-1, 1), Chance(-1, 1)});
        flight.spin = Chance(0.5f, 1) * m_spin;
    }
    // Sets the poses for time 0 at once, or the pieces could show where an earlier flight left
    // them.
    OnLateFrame();
}

void Pieces::OnLateFrame() {
    const float time = static_cast<float>(GetWorld().m_time - m_began), part = time / m_seconds;
    const float size = part < 1 - Vanishing ? 1 : std::max((1 - part) / Vanishing, 0.001f);
    const Camera* camera = Camera::Main();
    for (std::size_t i = 0; i < m_flights.size(); ++i) {
        const Flight& flight = m_flights[i];
        Object& piece = GetObject().GetChild(i);
        piece.m_local = {flight.velocity * time + m_pull * (time * time / 2),
                         AngleAxis(flight.spin * time, flight.axis), Vec3(size)};
        if (!camera) continue;
        const float distance =
            glm::distance(piece.GetWorldPose().position, camera->GetObject().GetWorldPose().position);
        // Uses the pose set just above, so it must come after it. At 1.5 m a piece has half its
        // size.
        piece.m_local.scale *= std::max(Clamp01(MapRange(distance, TooNear, FarEnough, 0, 1)), 0.001f);
    }
}
