#include "Burst.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace engine;

namespace {

constexpr float Open = 0.3f; // the part of its time in which it opens
constexpr float LayerDepth = 0.04f;
constexpr float Pi = 3.14159265f;

float FloatOf(int i) { return static_cast<float>(i); }

// Its edge by the angle, 1 at most; closed shapes are fans, rings and rays have a hole.
struct Outline {
    int corners;
    float (*out)(int corner);
    float inner; // radius of the hole in the last frame, as a part
    bool hasGaps = false;
};

float StarOut(int i) { return i % 2 ? 0.48f : 0.78f + 0.22f * std::cos(FloatOf(i) * 2.4f); }
float PuffOut(int i) { return 0.8f + 0.2f * std::abs(std::sin(FloatOf(i) * Pi / 6)); }
float RoundOut(int) { return 1; }
float RayOut(int i) { return 0.9f + 0.1f * std::cos(FloatOf(i / 4) * 2.1f); }

Outline FindOutline(const std::string& shape) {
    if (shape == "star") return {18, &StarOut, 0};
    if (shape == "puff") return {36, &PuffOut, 0};
    if (shape == "ring") return {32, &RoundOut, 0.94f};
    if (shape == "rays") return {36, &RayOut, 0.78f, true};
    throw std::runtime_error("assets/looks/effects.json: there is no shape called " + shape);
}

MeshRef MakeFrame(const Outline& outline, const std::vector<Colour>& colours, float hole) {
    MeshBuilder mesh;
    for (std::size_t layer = 0; layer < colours.size(); ++layer) {
        const float part = static_cast<float>(layer) / static_cast<float>(colours.size());
        const float size = outline.inner > 0 ? 1 - part * (1 - hole) * 0.5f : 1 - 0.5f * std::pow(part, 0.75f) * 1.3f,
                    depth = -LayerDepth * static_cast<float>(layer);
        mesh.SetPaint({colours[layer], 0, 1});
        const auto corner = [&](int i, float from) {
            const float angle = 2 * Pi * FloatOf(i) / FloatOf(outline.corners);
            const float out = from > 0 ? from : outline.out(i % outline.corners) * size;
            return Vec3(std::sin(angle) * out, std::cos(angle) * out, depth);
        };
        for (int i = 0; i < outline.corners; ++i) {
            if (outline.hasGaps) { // a long triangle that points inward
                if (i % 4 == 0) mesh.Triangle(corner(i + 1, std::max(hole, 0.05f)), corner(i, 0), corner(i + 2, 0));
            } else if (hole <= 0) {
                mesh.Triangle({0, 0, depth}, corner(i, 0), corner(i + 1, 0));
            } else {
                const float inner = hole + (size - 1) * -0.5f;
                mesh.Triangle(corner(i, inner), corner(i, 0), corner(i + 1, 0));
                mesh.Triangle(corner(i, inner), corner(i + 1, 0), corner(i + 1, inner));
            }
        }
    }
    return mesh.Build("ink");
}

MeshRef MakePlus(const std::vector<Colour>& colours) {
    constexpr float Thick = 0.34f;
    MeshBuilder mesh;
    float size = 1, depth = 0;
    for (const Colour& colour : colours) {
        mesh.SetPaint({colour, 0, 1});
        const auto card = [&](float x, float y) {
            mesh.Quad({-x, -y, depth}, {-x, y, depth}, {x, y, depth}, {x, -y, depth});
        };
        const float arm = size, half = Thick - (1 - size);
        card(arm, half);
        card(half, arm);
        size -= 0.14f;
        depth -= LayerDepth;
    }
    return mesh.Build("ink");
}

} // namespace

// Rings and rays grow thinner frame by frame.
std::vector<MeshRef> MakeBurstFrames(const std::string& shape, const std::vector<Colour>& colours) {
    if (shape == "plus") return {MakePlus(colours)};
    const Outline outline = FindOutline(shape);
    if (outline.inner <= 0) return {MakeFrame(outline, colours, 0)};
    constexpr int Frames = 5;
    std::vector<MeshRef> frames;
    for (int i = 0; i < Frames; ++i)
        frames.push_back(MakeFrame(outline, colours,
                                   Lerp(outline.hasGaps ? 0.3f : 0.66f, outline.inner, FloatOf(i) / (Frames - 1))));
    return frames;
}

void Burst::OnEnable() {
    m_began = GetWorld().m_time + m_at;
    m_turn = static_cast<float>(std::fmod(GetWorld().m_time * 977, 360.0)); // not of the race's chance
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
