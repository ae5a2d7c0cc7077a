// Signature pieces: one for each rider, also seen from behind. In the space of the resting body, like clothes.
#include "RiderShaper.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

using namespace engine;
using namespace RiderShapes;

void RiderShaper::Gear() {
    SkinTorso();
    switch (m_look.gear) {
    case GearKind::None:
    case GearKind::Belt:
    case GearKind::Gloves: return;
    case GearKind::Spikes: return Spikes();
    case GearKind::Scarf: return Scarf();
    case GearKind::Cape: return Cape();
    case GearKind::Wings: return Wings();
    case GearKind::Satchel: return Satchel();
    case GearKind::Backpack: return Backpack();
    case GearKind::Collar: // stands up behind the head
        m_mesh.SetBone(RiderMesh::Spine);
        m_mesh.SetPaint(m_accent);
        for (const float grow : {0.0f, 0.012f}) {
            m_mesh.AddNet(
                4, 11,
                [&](int row, int column) {
                    const float turn = (static_cast<float>(column) / 10 - 0.5f) * 4.3f,
                                up = static_cast<float>(row) / 3, wide = 0.105f + 0.055f * up - grow;
                    return Vec3(std::sin(turn) * wide, 0.455f + up * 0.135f * (0.65f + 0.35f * std::cos(turn * 0.5f)),
                                -0.012f - std::cos(turn) * wide);
                },
                [&](int, int column) {
                    const float turn = (static_cast<float>(column) / 10 - 0.5f) * 4.3f;
                    return Vec3(std::sin(turn), 0, -std::cos(turn)) * (grow > 0 ? -1.0f : 1.0f);
                });
            m_mesh.SetPaint(m_main);
        }
        return;
    }
}

void RiderShaper::Spikes() { // shoulder pads with spikes
    for (int i = 0; i < 2; ++i) {
        const float side = Sides[i];
        const Flesh& arm = m_arm[static_cast<std::size_t>(i)];
        SkinArm(i);
        m_mesh.SetPaint(Dark);
        Lay(arm, AlongArm(i), {.low = 0.16f, .high = 0.56f, .rows = 4, .columns = 12, .grow = 0.016f, .thick = 0.02f});
        m_mesh.SetPaint({m_accent.colour, 0.4f});
        Lay(arm, AlongArm(i), {.low = 0.14f, .high = 0.44f, .rows = 4, .columns = 12, .grow = 0.034f, .thick = 0.03f});
        m_mesh.SetPaint(Horn);
        m_mesh.SetSkin([i](Vec3) { return Hold{RiderMesh::Spine, RiderMesh::Arms + i, 0.7f}; });
        for (const float k : {-1.0f, 0.0f, 1.0f}) {
            const Vec3 way = Normalise({side * 0.62f, 0.78f, k * 0.62f}), foot = arm.Find(OnArm(i, 0.01f), way, 0.02f);
            m_mesh.Lathe(foot, way, {{0, 0.036f}, {0.05f, 0.028f}, {0.145f, 0.001f}}, 7);
        }
    }
}

void RiderShaper::Scarf() { // its ends drift behind
    m_mesh.SetBone(RiderMesh::Spine);
    m_mesh.SetPaint(m_accent);
    Loft({{{0, 0.455f, 0}, 0.112f, 0.105f},
          {{0, 0.49f, 0.004f}, 0.132f, 0.122f},
          {{0, 0.53f, 0.004f}, 0.124f, 0.114f},
          {{0, 0.555f, 0.004f}, 0.095f, 0.090f}},
         14);
    for (const float s : Sides) {
        const float late = s > 0 ? 0.03f : 0;
        m_mesh.Loft({{{s * 0.035f, 0.515f, -0.08f}, 0.036f, 0.026f, 2.6f},
                     {{s * 0.060f, 0.50f, -0.17f}, 0.052f, 0.018f, 2.6f},
                     {{s * 0.085f, 0.41f - late, -0.26f}, 0.064f, 0.015f, 2.6f},
                     {{s * 0.100f, 0.33f, -0.36f - late}, 0.070f, 0.014f, 2.6f},
                     {{s * 0.125f, 0.29f + late, -0.49f}, 0.074f, 0.013f, 2.6f},
                     {{s * 0.150f, 0.20f + late, -0.59f}, 0.078f, 0.010f, 2.6f}},
                    X, 8);
    }
}

void RiderShaper::Satchel() { // of a postman, with letters
    const Paint leather{Hex(0xB5502C), 0.35f}, flap{Hex(0x8A3520), 0.35f};
    Strap(leather, -1);
    m_mesh.SetBone(RiderMesh::Hips);
    const Vec3 back = m_torso.Find({0.10f, 0.06f, 0}, Normalise({0.62f, 0, -0.78f}), 0.055f);
    const Quat turn = LookRotation(Normalise(Vec3(0.45f, 0.16f, -0.9f)));
    m_mesh.Place(back, turn);
    m_mesh.SetPaint(leather);
    m_mesh.Box({0, 0, 0}, {0.135f, 0.105f, 0.050f}, 0.018f);
    m_mesh.SetPaint(flap);
    m_mesh.Box({0, 0.035f, 0.036f}, {0.142f, 0.078f, 0.024f}, 0.014f);
    m_mesh.SetPaint(Gold);
    m_mesh.Box({0, -0.035f, 0.060f}, {0.022f, 0.024f, 0.008f}, 0.006f);
    for (const float s : {-1.0f, 0.0f, 1.0f}) { // letters
        m_mesh.Place(back + turn * Vec3(s * 0.055f, 0.115f, -0.012f + 0.010f * s), turn * AngleAxis(s * 14 + 4, Z));
        m_mesh.SetPaint(White);
        m_mesh.Box({0, 0, 0}, {0.058f, 0.050f, 0.005f});
        m_mesh.SetPaint({Hex(0xE8322E), 0.2f});
        m_mesh.Box({0, 0.018f, 0.004f}, {0.012f, 0.012f, 0.005f});
    }
}

void RiderShaper::Backpack() { // full of spare parts
    SkinTorso();
    m_mesh.SetPaint({Hex(0x8A4A26), 0.25f});
    for (const float s : Sides) Lay(m_torso, m_around, Strip(0.46f, 0.97f, s * 0.115f, 0.022f, 0.016f, 0.018f));
    const float back = m_torso.Find({0, 0.30f, 0}, -Z).z - 0.085f;
    const auto at = [back](float x, float y, float z = 0) { return Vec3(x, y, back + z); };
    m_mesh.SetBone(RiderMesh::Spine);
    m_mesh.Box(at(0, 0.25f), {0.150f, 0.165f, 0.085f}, 0.035f);
    m_mesh.SetPaint({Hex(0x6E3A1E), 0.25f});
    m_mesh.Box(at(0, 0.34f, -0.012f), {0.160f, 0.085f, 0.088f}, 0.035f);
    m_mesh.Box(at(0, 0.17f, -0.085f), {0.095f, 0.060f, 0.028f}, 0.015f);
    m_mesh.SetPaint(m_accent); // a rolled blanket
    m_mesh.Limb(at(-0.19f, 0.065f), at(0.19f, 0.065f), 0.052f, 0.052f, 10);
    m_mesh.SetPaint(Metal); // an exhaust, a spanner, a wheel with teeth
    m_mesh.Tube({at(0.10f, 0.36f), at(0.12f, 0.52f), at(0.17f, 0.62f, -0.02f), at(0.27f, 0.67f, -0.04f)}, 0.030f, 8);
    m_mesh.Limb(at(-0.04f, 0.38f, -0.03f), at(-0.075f, 0.58f, -0.06f), 0.013f, 0.013f, 6);
    for (const float s : Sides)
        m_mesh.Limb(at(-0.075f, 0.575f, -0.06f), at(-0.085f + s * 0.035f, 0.645f, -0.065f), 0.015f, 0.010f, 6);
    m_mesh.SetPaint(Gold);
    const Vec3 hub = at(-0.15f, 0.44f, -0.01f), axle = Normalise({0.25f, 0.15f, 1});
    m_mesh.Lathe(hub, axle, {{-0.014f, 0.025f}, {-0.014f, 0.072f}, {0.014f, 0.072f}, {0.014f, 0.025f}}, 14);
    const Quat turn = LookRotation(axle);
    for (int i = 0; i < 8; ++i) {
        const Vec3 out = turn * AngleAxis(static_cast<float>(i) * 45, Z) * X;
        m_mesh.Limb(hub + out * 0.06f, hub + out * 0.094f, 0.017f, 0.013f, 5);
    }
}

void RiderShaper::Cape() { // a large leaf on the back
    m_mesh.SetPaint(m_main);
    m_mesh.SetBone(RiderMesh::Spine);
    const float wide = m_build.shoulder;
    const auto collar = [&](const Paint& paint, float low, float grow) { // in points over the shoulders
        m_mesh.SetPaint(paint);
        Lay(m_torso, m_around,
            {.high = 0.98f,
             .rows = 5,
             .columns = 28,
             .grow = grow,
             .thick = 0.012f,
             .bend = [low](float along, float around) {
                 const float tip = std::abs(std::sin(around * 7 * HalfTurn));
                 return Vec3(Lerp(low - 0.07f * tip, 0.98f, along), around, 0.016f * (1 - along));
             }});
    };
    collar(m_accent, 0.745f, 0.012f);
    collar(m_main, 0.775f, 0.020f);
    constexpr int Rows = 8, Columns = 10;
    const auto place = [wide](float down, float across, float lift) {
        const float leaf = wide * (1.02f + 0.62f * std::sin(down * 2.6f)) * std::pow(1 - down * down * down, 0.6f);
        const float vein = 0.020f * std::abs(std::sin((down * 4.5f + std::abs(across) * 1.2f) * HalfTurn)) * down;
        return Vec3(across * leaf, 0.475f - 0.60f * down + 0.07f * std::abs(across) * down,
                    -0.142f - 0.10f * down - 0.16f * down * down + 0.085f * across * across - vein - lift);
    };
    const auto sheet = [&](float left, float right, int columns, float lift, bool isInside) {
        const auto at = [=](int row, int column) {
            return place(static_cast<float>(row) / Rows,
                         Lerp(left, right, static_cast<float>(column) / static_cast<float>(columns)), lift);
        };
        m_mesh.AddNet(Rows + 1, columns + 1, at, [=](int row, int column) {
            const Vec3 down = at(std::min(row + 1, Rows - 1), column) -
                              at(std::max(std::min(row, Rows - 1) - 1, 0), column),
                       across = at(std::min(row, Rows - 1), std::min(column + 1, columns)) -
                                at(std::min(row, Rows - 1), std::max(column - 1, 0));
            const Vec3 out = Normalise(glm::cross(down, across));
            return (out.z < 0) == isInside ? -out : out;
        });
    };
    sheet(-1, 1, Columns, 0, false);
    m_mesh.SetPaint(m_accent);
    sheet(-0.07f, 0.07f, 1, 0.008f, false); // the midrib
    m_mesh.SetPaint(Dark);
    sheet(-1, 1, Columns, -0.012f, true);
}

void RiderShaper::Wings() { // a small pair on the back
    m_mesh.SetBone(RiderMesh::Spine);
    m_mesh.SetPaint(Dark);
    m_mesh.Box({0, 0.34f, -0.135f}, {0.06f, 0.09f, 0.03f}, 0.015f);
    for (const float s : Sides)
        for (int i = 0; i < 4; ++i) {
            m_mesh.SetPaint(i % 2 ? m_main : m_accent);
            const float angle = 1.05f - static_cast<float>(i) * 0.42f, far = 0.40f - static_cast<float>(i) * 0.055f;
            const Vec3 way(s * std::cos(angle), std::sin(angle), -0.35f),
                root(s * 0.04f, 0.36f - static_cast<float>(i) * 0.018f, -0.155f);
            m_mesh.Loft({{root, 0.010f, 0.026f, 3},
                         {root + way * far * 0.55f, 0.011f, 0.046f, 3},
                         {root + way * far, 0.003f, 0.006f, 3}},
                        Z, 6);
        }
}
