#include "Burst.h"

#include "engine/core/Maths.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Chance.h"
#include "engine/graphics/Renderers.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace engine;

namespace {

constexpr float Open = 0.3f; // the part of its time in which it opens
constexpr float LayerDepth = 0.04f;
constexpr int Frames = 5; // of rings and rays, thinner and thinner

float FloatOf(int i) { return static_cast<float>(i); }

// The colours of a shape as one mesh, each a little nearer to the eye than the one before.
template <class AddLayer>
MeshRef MakeLayers(const std::vector<Colour>& colours, AddLayer addLayer) {
    MeshBuilder mesh;
    for (std::size_t i = 0; i < colours.size(); ++i) {
        mesh.SetPaint({colours[i], 0, 1});
        addLayer(mesh, static_cast<float>(i) / static_cast<float>(colours.size()), -LayerDepth * static_cast<float>(i));
    }
    return mesh.Build("ink");
}

// On a circle, clockwise from the top.
Vec3 Around(int corner, int corners, float out, float depth) {
    const float angle = FullTurn * FloatOf(corner) / FloatOf(corners);
    return {std::sin(angle) * out, std::cos(angle) * out, depth};
}

float StarEdge(int i) { return i % 2 ? 0.48f : 0.78f + 0.22f * std::cos(FloatOf(i) * 2.4f); }
float PuffEdge(int i) { return 0.8f + 0.2f * std::abs(std::sin(FloatOf(i) * 0.5236f)); }

MeshRef MakeFan(const std::vector<Colour>& colours, int corners, float (*edge)(int corner)) {
    return MakeLayers(colours, [=](MeshBuilder& mesh, float part, float depth) {
        const float size = 1 - 0.65f * std::pow(part, 0.75f);
        const auto at = [=](int i) { return Around(i, corners, edge(i % corners) * size, depth); };
        for (int i = 0; i < corners; ++i) mesh.Triangle({0, 0, depth}, at(i), at(i + 1));
    });
}

MeshRef MakeRing(const std::vector<Colour>& colours, float hole) {
    constexpr int Corners = 32;
    return MakeLayers(colours, [=](MeshBuilder& mesh, float part, float depth) {
        const float margin = part * (1 - hole) / 2;
        const auto at = [=](int i, float out) { return Around(i, Corners, out, depth); };
        for (int i = 0; i < Corners; ++i)
            mesh.Quad(at(i, hole + margin), at(i, 1 - margin), at(i + 1, 1 - margin), at(i + 1, hole + margin));
    });
}

// Long triangles that point inward.
MeshRef MakeRays(const std::vector<Colour>& colours, float points) {
    constexpr int Corners = 36, Every = 4;
    return MakeLayers(colours, [=](MeshBuilder& mesh, float, float depth) {
        for (int i = 0; i < Corners; i += Every) {
            const float out = 0.9f + 0.1f * std::cos(FloatOf(i / Every) * 2.1f);
            mesh.Triangle(Around(i + 1, Corners, points, depth), Around(i, Corners, out, depth),
                          Around(i + 2, Corners, out, depth));
        }
    });
}

MeshRef MakePlus(const std::vector<Colour>& colours) {
    return MakeLayers(colours, [](MeshBuilder& mesh, float part, float depth) {
        const float arm = 1 - part * 0.42f, half = 0.34f - part * 0.42f;
        for (const Vec2 size : {Vec2(arm, half), Vec2(half, arm)})
            mesh.Quad({-size.x, -size.y, depth}, {-size.x, size.y, depth}, {size.x, size.y, depth},
                      {size.x, -size.y, depth});
    });
}

} // namespace

std::vector<MeshRef> MakeBurstFrames(const std::string& shape, const std::vector<Colour>& colours) {
    if (shape == "star") return {MakeFan(colours, 18, &StarEdge)};
    if (shape == "puff") return {MakeFan(colours, 36, &PuffEdge)};
    if (shape == "plus") return {MakePlus(colours)};
    if (shape != "ring" && shape != "rays")
        throw std::runtime_error("assets/looks/effects.json: there is no shape called " + shape);
    std::vector<MeshRef> frames;
    for (int i = 0; i < Frames; ++i) {
        const float part = FloatOf(i) / (Frames - 1);
        frames.push_back(shape == "ring" ? MakeRing(colours, Lerp(0.66f, 0.94f, part))
                                         : MakeRays(colours, Lerp(0.3f, 0.78f, part)));
    }
    return frames;
}

void Burst::OnEnable() {
    m_began = GetWorld().m_time + m_at;
    m_turn = m_isUpright ? 0 : Chance(0, 360);
    m_renderer->m_isVisible = false;
}

void Burst::OnLateFrame() {
    const float part = static_cast<float>(GetWorld().m_time - m_began) / m_seconds;
    m_renderer->m_isVisible = part >= 0 && part < 1;
    if (!m_renderer->m_isVisible) return;
    const auto frame = static_cast<std::size_t>(part * static_cast<float>(m_frames.size()));
    if (m_renderer->GetMesh() != m_frames[frame]) m_renderer->SetMesh(m_frames[frame]);
    if (m_frames.size() > 1) return Place(1 - 0.75f * (1 - part) * (1 - part)); // rings go on growing
    const float closing = (part - Open) / (1 - Open);
    Place(part < Open ? 0.6f + 0.5f * part / Open : 1.1f - 1.05f * closing * closing);
}

void Burst::Place(float size) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vec3 place = GetObject().GetParent()->GetWorldPose().ToWorld(m_place);
    const Vec3 sight = Normalise(place - camera->GetObject().GetWorldPose().position);
    const Quat facing = m_liesFlat ? LookRotation({0, -1, 0}, {0, 0, 1}) : LookRotation(sight);
    GetObject().SetWorldPose({place - sight * m_nearer, facing * AngleAxis(m_turn, {0, 0, 1}), Vec3(size * m_size)});
}
