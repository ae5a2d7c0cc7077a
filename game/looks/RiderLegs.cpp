// Legs, and what is worn from the belt down. Cuts count along a leg from the hip (0) by the knee (0.55) to the ankle
// (1).
#include "RiderShaper.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using namespace RiderMeasure;
using namespace RiderShapes;

void RiderShaper::SkinLeg(int i) {
    m_mesh.Place(Vec3(0));
    m_mesh.SetSkin([i, stride = m_build.stride](Vec3 place) -> Hold {
        const float down = -place.y / stride;
        if (down < 0.25f) return {RiderMesh::Hips, RiderMesh::UpLegs + i, Rise(-0.06f, 0.09f, down)};
        return {RiderMesh::UpLegs + i, RiderMesh::Legs + i, Rise(0.39f, 0.51f, down)};
    });
}

void RiderShaper::GrowLeg(int i) {
    const float side = Sides[i], thick = m_build.leg, stride = m_build.stride;
    const auto at = [&](float down, float out = 0, float front = 0) {
        return Vec3(side * (0.095f + out), -0.02f - down * stride, front);
    };
    const auto radii = [&](float x, float y, float z) {
        return Vec3(x * thick, y * std::sqrt(thick) * stride, z * thick);
    };
    Flesh& leg = m_leg[static_cast<std::size_t>(i)];
    leg.Limb(at(0, 0.002f), at(Thigh), 0.092f * thick, 0.058f * thick);
    leg.Ball(at(0.15f, 0.006f, 0.012f), radii(0.090f, 0.17f, 0.100f), 0.03f);
    leg.Ball(at(0.01f, -0.012f, -0.045f), radii(0.086f, 0.10f, 0.085f), 0.04f);
    leg.Limb(at(Thigh, 0, 0.006f), at(Thigh + Shin), 0.058f * thick, 0.048f * thick, 0.02f);
    leg.Ball(at(Thigh + 0.13f, 0, -0.020f), radii(0.064f, 0.12f, 0.070f), 0.03f);
}

void RiderShaper::Leg(int i) {
    const Flesh& leg = m_leg[static_cast<std::size_t>(i)];
    Flesh light = leg; // for the normals, without the other leg
    light.Join(m_torso, 0.06f);
    const Vec3 hip = m_rest[static_cast<std::size_t>(RiderMesh::UpLegs + i)].position,
               ankle = m_rest[static_cast<std::size_t>(RiderMesh::Feet + i)].position;
    const Gaze along = Along({hip + Y * 0.09f - X * Sides[i] * 0.02f, ankle}, X * Sides[i]);
    const bool isBare = m_look.legwear == LegKind::Trunks || m_look.legwear == LegKind::Shorts;
    SkinLeg(i);
    m_mesh.SetPaint(isBare ? m_skin : m_legs);
    Lay(leg, along, {.low = isBare ? 0.16f : 0.0f, .high = 0.80f, .rows = 9, .columns = 14, .light = &light});
    Legwear(leg, along);
}

void RiderShaper::Legwear(const Flesh& leg, const Gaze& along) {
    const auto lay = [&](const Paint& paint, const Cut& cut) {
        m_mesh.SetPaint(paint);
        Lay(leg, along, cut);
    };
    const auto stripe = [&](float low, float high, float grow) { // down the outer side
        lay(m_accent, {.low = low,
                       .high = high,
                       .left = 0.20f,
                       .right = 0.30f,
                       .rows = 4,
                       .columns = 2,
                       .grow = grow,
                       .thick = 0.01f});
    };
    switch (m_look.legwear) {
    case LegKind::Racing:
        stripe(0.14f, 0.46f, 0.006f);
        KneePad(leg, along);
        return Boot(leg, along, 0.70f);
    case LegKind::Loose: // falls in folds over short boots
        lay(m_legs,
            {.low = 0.04f,
             .high = 0.86f,
             .rows = 10,
             .columns = 14,
             .grow = 0.002f,
             .thick = 0.016f,
             .bend = [](float down, float around) {
                 const float fold = std::sin(down * 46 + around * 9) * Rise(0.3f, 0.8f, down);
                 return Vec3(down, around,
                             0.014f * Rise(0.04f, 0.25f, down) + 0.016f * Rise(0.1f, 0.75f, down) + 0.006f * fold);
             }});
        lay({Lerp(m_legs.colour, Hex(0), 0.25f), 0.1f}, {.low = 0.36f,
                                                         .high = 0.50f,
                                                         .left = 0.14f,
                                                         .right = 0.34f,
                                                         .rows = 2,
                                                         .columns = 3,
                                                         .grow = 0.040f,
                                                         .thick = 0.03f});
        m_mesh.SetPaint(m_boots);
        return Lay(leg, along, {.low = 0.84f, .rows = 2, .columns = 12, .grow = 0.018f});
    case LegKind::Trunks:
        lay(m_legs, {.rows = 5, .columns = 14, .grow = 0.009f, .thick = 0.01f, .bend = [](float down, float around) {
                         return Vec3(down * (0.30f - 0.05f * std::cos((around - 0.25f) * FullTurn)), around, 0);
                     }});
        KneePad(leg, along);
        return Boot(leg, along, 0.66f);
    case LegKind::Shorts: // wide ones, down to the knee
        lay(m_legs, {.high = 0.47f,
                     .rows = 7,
                     .columns = 14,
                     .grow = 0.001f,
                     .thick = 0.02f,
                     .bend = [](float down, float around) {
                         return Vec3(down, around,
                                     0.072f * down + 0.006f * std::cos(around * 31) * Rise(0.2f, 0.45f, down));
                     }});
        lay(m_accent, {.low = 0.43f, .high = 0.48f, .rows = 1, .columns = 14, .grow = 0.038f, .thick = 0.015f});
        return Boot(leg, along, 0.64f);
    case LegKind::Tailored: // creased, over the shoes
        lay(m_legs, {.low = 0.04f,
                     .high = 0.99f,
                     .rows = 9,
                     .columns = 14,
                     .grow = 0.002f,
                     .thick = 0.016f,
                     .bend = [](float down, float around) {
                         const float crease = std::max(std::cos(around * FullTurn), 0.0f);
                         return Vec3(down, around,
                                     0.008f * Rise(0, 0.2f, down) + 0.022f * Rise(0.5f, 1, down) +
                                         0.008f * std::pow(crease, 12.0f));
                     }});
        return stripe(0.14f, 0.92f, 0.028f);
    case LegKind::Leaves: return Boot(leg, along, 0.50f);
    }
}

void RiderShaper::KneePad(const Flesh& leg, const Gaze& along) {
    m_mesh.SetPaint(m_accent);
    Lay(leg, along,
        {.low = 0.465f,
         .high = 0.615f,
         .left = -0.15f,
         .right = 0.15f,
         .rows = 4,
         .columns = 4,
         .grow = 0.020f,
         .thick = 0.022f,
         .bend = [](float down, float around) { // round at its ends
             const float end = (down - 0.54f) / 0.075f;
             return Vec3(down, around * std::sqrt(1.15f - end * end * 0.85f), 0);
         }});
}

void RiderShaper::Boot(const Flesh& leg, const Gaze& along, float top) {
    m_mesh.SetPaint(m_boots);
    Lay(leg, along, {.low = top, .high = 1, .rows = 4, .columns = 12, .grow = 0.020f, .thick = 0.02f});
    m_mesh.SetPaint(m_accent);
    Lay(leg, along,
        {.low = top - 0.015f, .high = top + 0.035f, .rows = 1, .columns = 12, .grow = 0.030f, .thick = 0.02f});
}

void RiderShaper::Foot(int i) {
    StandAt(RiderMesh::Feet + i, std::pow(m_build.leg, 0.35f) * 1.06f);
    Flesh foot;
    foot.Limb({0, 0.07f, -0.01f}, {0, 0.0f, -0.015f}, 0.066f, 0.072f);
    foot.Ball({0, -0.012f, -0.045f}, {0.070f, 0.055f, 0.072f});
    foot.Ball({0, -0.006f, 0.140f}, {0.088f, 0.060f, 0.098f}, 0.05f);
    foot.Limb({0, 0.0f, 0}, {0, -0.005f, 0.11f}, 0.066f, 0.060f, 0.04f);
    m_mesh.SetPaint(m_boots);
    Blob(foot, {0, 0, 0.03f}, 8, 12);
    m_mesh.SetPaint(m_accent);
    Lay(foot, Around({0, 0, 0.03f}), {.high = 0.34f, .rows = 3, .columns = 14, .grow = 0.010f, .thick = 0.012f});
}

void RiderShaper::Skirt(float left, float right, float length, int leaves, float lift) {
    m_mesh.Place(Vec3(0));
    m_mesh.SetSkin([](Vec3 place) -> Hold { // moves with the thighs in front, with the hips behind
        const float share = Rise(-0.02f, 0.12f, -place.y) * Rise(-0.12f, 0.06f, place.z);
        return {RiderMesh::Hips, RiderMesh::UpLegs + (place.x > 0), share};
    });
    Flesh hips = m_torso;
    const float wide = 0.165f * m_build.leg, deep = 0.125f * m_build.leg;
    hips.Ball({0, -0.14f, 0}, {wide + 0.035f, 0.30f, deep + 0.035f}, 0.04f);
    const Gaze down = Along({{0, 0.07f, 0}, {0, 0.07f - length, 0}}, X);
    Lay(hips, down,
        {.left = left,
         .right = right,
         .rows = 5,
         .columns = right - left > 0.1f ? std::max(leaves * 4, 8) : 1,
         .grow = 0.016f + lift,
         .thick = 0.014f,
         .bend = [=](float along, float around) {
             const float leaf = (around - left) / (right - left) * static_cast<float>(leaves);
             const float tip = leaves > 1 ? std::sqrt(std::abs(std::sin(leaf * HalfTurn))) : 1;
             return Vec3(along * (0.45f + 0.55f * tip), around, 0.02f * along * tip);
         }});
}
