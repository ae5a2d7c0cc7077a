#include "BoostFlame.h"

#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

#include <cmath>

using namespace engine;

namespace {
constexpr float FlareUp = 9; // a second
constexpr float TrailSeconds = 0.24f, TrailWidth = 0.09f;

ParticleLook Sparks() {
    return {.surface = "spark",
            .start = Hex(0xFFC860),
            .end = Hex(0xFF3A10).WithAlpha(0),
            .lifeLow = 0.12f,
            .lifeHigh = 0.3f,
            .speedLow = 4,
            .speedHigh = 11,
            .angle = 14,
            .startSize = 0.22f,
            .growth = -0.3f,
            .pull = {0, 2, 0},
            .most = 40,
            .isInWorld = false};
}

// Three flames in one another: red outside, white at the pipe.
MeshRef MakeFlame() {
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
                const float t = part(row), angle = FullTurn * static_cast<float>(column) / 8,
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
} // namespace

Part& AddFlame(Part& parent, const std::string& name, Vec3 place) {
    static const MeshRef flame = MakeFlame();
    Part& part = parent.Child(name);
    part.pose.position = place;
    part.Add<MeshRenderer>([](MeshRenderer& renderer) {
        renderer.SetMesh(flame);
        renderer.m_hasShadow = false;
    });
    return part;
}

Part& AddBoostFlame(Part& parent, const std::string& name, Vec3 place) {
    Part& part = parent.Child(name);
    part.pose = {place, LookRotation({0, 1, 0}, {0, 0, -1})}; // its up is the way back
    part.Add<Particles>([](Particles& sparks) {
        sparks.m_look = Sparks();
        sparks.m_playsOnEnable = false;
    });
    Part& wake = parent.Child(name + "Trail");
    wake.pose.position = place;
    wake.Add<Trail>([](Trail& trail) {
        trail.m_width = TrailWidth;
        trail.m_material.colour = Hex(0xFF7A28, 0.75f);
        trail.m_isVisible = false;
    });
    AddFlame(parent, name + "Flame", place).Add<BoostFlame>([name](BoostFlame& fire) {
        fire.m_sparks = fire.GetObject().GetParent()->Find(name)->Get<Particles>();
        fire.m_trail = fire.GetObject().GetParent()->Find(name + "Trail")->Get<Trail>();
        fire.m_flame = fire.GetObject().Get<MeshRenderer>();
        fire.m_flame->m_isVisible = false;
    });
    return part;
}

void BoostFlame::OnFrame() {
    const World& world = GetWorld();
    const bool isBurning = m_sparks->m_startedAt >= 0 && world.m_time < m_sparks->m_endsAt;
    if (!isBurning && !m_flame->m_isVisible) return;
    m_strength = MoveToward(m_strength, isBurning ? 1 : 0, FlareUp * world.m_frameSeconds);
    m_flame->m_isVisible = m_trail->m_isVisible = m_strength > 0;
    m_trail->m_lifetime = isBurning ? TrailSeconds : 0;
    const float time = static_cast<float>(std::fmod(world.m_time, 100.0));
    const float flicker = 0.85f + 0.15f * std::sin(time * 61) * std::sin(time * 37);
    GetObject().m_local.scale = Vec3(0.7f + 0.3f * flicker, 0.7f + 0.3f * flicker, 1.3f * flicker) * m_strength;
}
