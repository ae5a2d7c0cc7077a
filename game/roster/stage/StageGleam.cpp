/*
 * Builds a ring, sparks and a lamp under one object just above the hall's stage, and plays them
 * together on request. AddStageGleam names the children that OnCreate and Play later look up, so
 * the names must agree. The ring and the lamp stay off except while a single tween, running from 0
 * to 1, moves and fades them both.
 */
#include "StageGleam.h"

#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "engine/interface/Tween.h"
#include "game/looks/GlowShapes.h"
#include "game/looks/HallLook.h"
#include "game/looks/MeshPart.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float Duration = 1.1f, Brightest = 5, Widest = 3.4f; // seconds; the lamp's strength; the ring's scale
constexpr Vec3 From{-2.2f, 1.3f, -1.6f}, To{2.4f, 1.0f, -1.4f};

} // namespace

void AddStageGleam(Part& scene) {
    Part& gleam = scene.Child("Gleam");
    gleam.pose.position.y = HallStageHeight + 0.03f;
    gleam.Add<StageGleam>();
    AddMesh(gleam, "Ring", MakeShockRing(Hex(0xFFD870)), false);
    // The sparks need no switching off between plays, as they start only when Play asks for them.
    gleam.Child("Sparks").Add<Particles>([](Particles& particles) {
        particles.m_look = MakeSparks(Hex(0xFFD870), 60, 4), particles.m_playsOnEnable = false;
    });
    gleam.Child("Lamp").Add<Light>([](Light& light) { light.m_range = 5; });
}

void StageGleam::OnCreate() {
    Below("Ring").SetActive(false);
    Below("Lamp").SetActive(false);
}

void StageGleam::Play() {
    Object &ring = Below("Ring"), &lamp = Below("Lamp");
    ring.SetActive(true);
    lamp.SetActive(true);
    Below("Sparks").Get<Particles>()->Play();
    // A tween still running from an earlier Play would drive the same ring and lamp as the new
    // one, so it is ended first.
    Tween::Cancel(GetObject());
    const auto shine = [&ring, &lamp](float part) {
        // Fast at first, then slowing: at half time this is 0.75, so the ring's scale is 0.4 +
        // 0.75 * 3.4 = 2.95 on its way to 3.8.
        const float out = 1 - (1 - part) * (1 - part);
        ring.m_local.scale = Vec3(0.4f + out * Widest);
        ring.Get<MeshRenderer>()->m_material.colour.a = 1 - part;
        lamp.m_local.position = Lerp(From, To, part);
        // The sine is 0 at both ends and 1 at half time, so the lamp swells to its full strength
        // and dies away without a jump.
        lamp.Get<Light>()->m_colour = Hex(0xFFF0D0).WithAlpha(Brightest * std::sin(part * HalfTurn));
        if (part < 1) return;
        ring.SetActive(false);
        lamp.SetActive(false);
    };
    Tween::Number(GetObject(), 0, 1, Duration, shine);
}
