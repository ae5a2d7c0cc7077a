#include "BoostFlame.h"

#include "BikeLook.h"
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
} // namespace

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
