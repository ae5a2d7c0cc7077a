#include "PickUpLook.h"

#include "MeshPart.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

using namespace engine;

namespace {

constexpr float Radius = 0.95f, HalfDepth = 0.09f, Height = 1.35f;
constexpr float BeamFoot = 2.2f, BeamTop = 9, BeamRadius = 0.4f, PoolRadius = 1.5f;
constexpr float Swing = 28, SwingPace = 2.2f, Rise = 0.1f, RisePace = 3; // degrees, metres, radians a second
constexpr float GrowSeconds = 0.35f, Overshoot = 0.25f;

struct Emblem {
    Colour light;              // of its rim and beam
    std::vector<Vec2> outline; // seen from its middle
    Colour fill{Hex(0xFFFBEA)};
};

// Corners at these radii in turn, evenly round.
std::vector<Vec2> MakeStar(int tips, float out, float in) {
    std::vector<Vec2> outline;
    for (int i = 0; i < tips * 2; ++i) {
        const float angle = HalfTurn * static_cast<float>(i) / static_cast<float>(tips);
        outline.push_back(Vec2(std::sin(angle), std::cos(angle)) * (i % 2 ? in : out));
    }
    return outline;
}

const Emblem& FindEmblem(const std::string& kind) {
    static const std::map<std::string, Emblem> emblems{
        {"Health",
         {Hex(0x49E05A),
          {{0.2f, 0.62f},
           {0.2f, 0.2f},
           {0.62f, 0.2f},
           {0.62f, -0.2f},
           {0.2f, -0.2f},
           {0.2f, -0.62f},
           {-0.2f, -0.62f},
           {-0.2f, -0.2f},
           {-0.62f, -0.2f},
           {-0.62f, 0.2f},
           {-0.2f, 0.2f},
           {-0.2f, 0.62f}}}},
        {"Nitro",
         {Hex(0x1EC8FF),
          {{0.3f, 0.72f}, {0.12f, 0.14f}, {0.46f, 0.14f}, {-0.3f, -0.72f}, {-0.12f, -0.14f}, {-0.46f, -0.14f}}}},
        {"Money", {Hex(0xFFB21E), MakeStar(12, 0.6f, 0.6f), Hex(0xFFD95A)}},
        {"Hype", {Hex(0xFF3F9A), MakeStar(5, 0.72f, 0.32f)}}};
    const auto found = emblems.find(kind);
    if (found == emblems.end()) throw std::runtime_error("there is no pick-up called " + kind);
    return found->second;
}

void AddOutline(MeshBuilder& mesh, const Emblem& emblem, float face) {
    const float depth = face * (HalfDepth + 0.05f);
    for (std::size_t i = 0; i < emblem.outline.size(); ++i) {
        const Vec2 a = emblem.outline[i], b = emblem.outline[(i + 1) % emblem.outline.size()];
        const Vec3 middle(0, 0, depth), one(a.x * -face, a.y, depth), other(b.x * -face, b.y, depth);
        mesh.Triangle(middle, one, other);
    }
}

MeshRef MakeToken(const std::string& kind) {
    const Emblem& emblem = FindEmblem(kind);
    MeshBuilder mesh;
    const Vec3 axis(0, 0, 1);
    mesh.SetPaint({Hex(0x241B3F)});
    mesh.Lathe(Vec3(0), axis, {{-HalfDepth, 0.01f}, {-HalfDepth, Radius}, {HalfDepth, Radius}, {HalfDepth, 0.01f}}, 28);
    mesh.SetPaint({emblem.light});
    const float in = Radius - 0.08f, out = Radius + 0.12f, deep = HalfDepth + 0.04f;
    mesh.Lathe(Vec3(0), axis, {{-deep, in}, {-deep, out}, {deep, out}, {deep, in}, {-deep, in}}, 28);
    mesh.SetPaint({emblem.fill});
    for (const float face : {-1.0f, 1.0f}) AddOutline(mesh, emblem, face);
    if (kind == "Money") { // the currency's sign
        mesh.SetPaint({Hex(0x8A4A10)});
        for (const float face : {-1.0f, 1.0f}) {
            const float depth = face * (HalfDepth + 0.06f);
            const Vec3 corners[] = {{0.24f, 0.24f, depth}, {-0.24f, 0.24f, depth}, {-0.24f, 0, depth},
                                    {0.24f, 0, depth},     {0.24f, -0.24f, depth}, {-0.24f, -0.24f, depth}};
            for (std::size_t i = 0; i + 1 < std::size(corners); ++i)
                mesh.Beam(corners[i] * Vec3(-face, 1, 1), corners[i + 1] * Vec3(-face, 1, 1), 0.055f);
            mesh.Beam({0, 0.42f, depth}, {0, -0.42f, depth}, 0.05f);
        }
    }
    return mesh.Build("ink");
}

// A pool of light on the road, and a beam that fades upward.
MeshRef MakeBeacon(const Colour& light) {
    MeshBuilder mesh;
    constexpr int Columns = 13;
    const auto around = [](int column, float radius, float height) {
        const float angle = FullTurn * static_cast<float>(column) / (Columns - 1);
        return Vec3(std::cos(angle) * radius, height, std::sin(angle) * radius);
    };
    mesh.AddNet(
        3, Columns,
        [&](int row, int column) { return around(column, PoolRadius * static_cast<float>(row) / 2, 0.06f); },
        [&](int row, int) {
            return Paint{light, 0, row == 0 ? 0.9f : row == 1 ? 0.5f : 0.0f};
        },
        false);
    mesh.AddNet(
        3, Columns,
        [&](int row, int column) {
            return around(column, BeamRadius, row == 0 ? BeamFoot : row == 1 ? BeamFoot + 1 : BeamTop);
        },
        [&](int row, int) { return Paint{light, 0, row == 1 ? 0.3f : 0.0f}; }, false);
    return mesh.Build("glow");
}

} // namespace

Part& AddPickUpModel(Part& parent, const std::string& kind) {
    Part& model = parent.Child("Model");
    AddMesh(model, "Light", MakeBeacon(FindEmblem(kind).light), false);
    Part& token = AddMesh(model, "Token", MakeToken(kind), false);
    token.pose.position.y = Height;
    token.Add<Hover>();
    return model;
}

Colour FindPickUpLight(const std::string& kind) { return FindEmblem(kind).light; }

void Hover::OnCreate() { m_height = GetObject().m_local.position.y; }
void Hover::OnEnable() { m_shownAt = GetWorld().m_time; }

void Hover::OnFrame() {
    const double now = GetWorld().m_time;
    const auto time = static_cast<float>(std::fmod(now, 1000));
    Pose& pose = GetObject().m_local;
    pose.rotation = AngleAxis(std::sin(time * SwingPace) * Swing, {0, 1, 0});
    pose.position.y = m_height + std::sin(time * RisePace) * Rise;
    const float grown = std::min(static_cast<float>(now - m_shownAt) / GrowSeconds, 1.0f); // springs up when it is back
    pose.scale = Vec3(grown + Overshoot * std::sin(grown * HalfTurn));
}
