#include "PropShapes.h"

#include "engine/graphics/Chance.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace engine;

namespace {

constexpr float Sides[] = {-1, 1};
const Vec3 X(1, 0, 0), Y(0, 1, 0), Z(0, 0, 1);

const Paint Steel{Hex(0x8A90A4), 0.55f}, DarkSteel{Hex(0x3C3A4C), 0.35f}, Rubber{Hex(0x1D1B26), 0.06f},
    Wood{Hex(0xB07A48), 0.08f}, DarkWood{Hex(0x7A4E30), 0.08f}, White{Hex(0xFFF4E0), 0.15f}, Red{Hex(0xF2413B), 0.2f},
    Orange{Hex(0xFF7A1E), 0.15f}, Yellow{Hex(0xFFC629), 0.2f}, Teal{Hex(0x17B8AE), 0.2f}, Blue{Hex(0x2F6BE0), 0.25f},
    Green{Hex(0x4E9A52), 0.2f}, Concrete{Hex(0xB8AEB4), 0.05f}, Glass{Hex(0x3A5A80), 0.9f},
    Lamp{Hex(0xFFF0C0), 0.3f, 2}, TailLight{Hex(0xFF2A3C), 0.2f, 1.6f}, Soot{Hex(0x3A3038), 0.1f},
    Rock{Hex(0xB8694A), 0.02f}, Gold{Hex(0xFFC629), 0.7f, 0.4f}, Reflector{Hex(0xFFB21E), 0.2f, 1},
    BrightWhite{Hex(0xFFF4E0), 0.15f, 0.5f}, Beacon{Hex(0xFF9A1E), 0.3f, 2}; // obstacles must be seen at night

void Box(MeshBuilder& mesh, const Paint& paint, Vec3 centre, Vec3 size, float bevel = 0) {
    mesh.SetPaint(paint);
    mesh.Box(centre, size * 0.5f, bevel);
}

void Bar(MeshBuilder& mesh, const Paint& paint, Vec3 a, Vec3 b, float halfWidth) {
    mesh.SetPaint(paint);
    mesh.Beam(a, b, halfWidth);
}

void Drum(MeshBuilder& mesh, const Paint& paint, Vec3 foot, Vec3 axis, float length, float radius, int segments = 14) {
    mesh.SetPaint(paint);
    mesh.Lathe(foot, axis, {{0, 0.01f}, {0, radius}, {length, radius}, {length, 0.01f}}, segments);
}

// ---- Light things.

void Cone(MeshBuilder& mesh) {
    Box(mesh, Orange, {0, 0.03f, 0}, {0.46f, 0.06f, 0.46f});
    const auto ring = [&](const Paint& paint, float from, float to) {
        mesh.SetPaint(paint);
        mesh.Lathe(Vec3(0), Y, {{from, 0.19f - from * 0.22f}, {to, 0.19f - to * 0.22f}, {to, 0.01f}}, 12);
    };
    ring(Orange, 0.05f, 0.28f), ring(BrightWhite, 0.28f, 0.46f), ring(Orange, 0.46f, 0.72f);
}

void RoadSign(MeshBuilder& mesh) {
    Bar(mesh, Steel, {0, 0, 0}, {0, 2.2f, 0}, 0.04f);
    mesh.Place({0, 1.9f, -0.05f}, AngleAxis(45, Z));
    Box(mesh, Yellow, Vec3(0), {0.72f, 0.72f, 0.04f}, 0.02f);
    mesh.Place({0, 1.9f, -0.08f});
    Box(mesh, DarkSteel, {0, 0.02f, 0}, {0.08f, 0.34f, 0.02f});
    Box(mesh, DarkSteel, {0, -0.24f, 0}, {0.08f, 0.08f, 0.02f});
    mesh.Place(Vec3(0));
}

void Bin(MeshBuilder& mesh, const Paint& paint) {
    mesh.SetPaint(paint);
    mesh.Lathe(Vec3(0), Y, {{0, 0.01f}, {0, 0.26f}, {0.85f, 0.33f}, {0.85f, 0.01f}}, 14);
    Drum(mesh, DarkSteel, {0, 0.85f, 0}, Y, 0.08f, 0.36f);
    Drum(mesh, DarkSteel, {0, 0.93f, 0}, Y, 0.07f, 0.08f, 8);
}

void Fence(MeshBuilder& mesh, bool isChain) {
    for (const float side : Sides) Bar(mesh, Steel, {side * 1.2f, 0, 0}, {side * 1.2f, 1.5f, 0}, 0.045f);
    for (const float y : {0.15f, 1.45f}) Bar(mesh, Steel, {-1.2f, y, 0}, {1.2f, y, 0}, 0.03f);
    for (int i = -5; i <= 5; ++i) {
        const float x = static_cast<float>(i) * 0.22f, lean = isChain ? 0.22f : 0;
        Bar(mesh, Steel, {x - lean, 0.15f, 0}, {x + lean, 1.45f, 0}, 0.014f);
        if (isChain) Bar(mesh, Steel, {x + lean, 0.15f, 0}, {x - lean, 1.45f, 0}, 0.014f);
    }
    for (const float x : {-0.7f, 0.7f}) Box(mesh, Reflector, {x, 0.95f, 0}, {0.7f, 0.16f, 0.06f});
}

void Chair(MeshBuilder& mesh) {
    Box(mesh, Red, {0, 0.46f, 0}, {0.46f, 0.05f, 0.44f}, 0.02f);
    Box(mesh, Red, {0, 0.82f, -0.22f}, {0.44f, 0.3f, 0.04f}, 0.015f);
    for (const float x : Sides) {
        Bar(mesh, Steel, {x * 0.22f, 0, 0.24f}, {x * 0.22f, 0.95f, -0.22f}, 0.02f);
        Bar(mesh, Steel, {x * 0.22f, 0, -0.24f}, {x * 0.22f, 0.46f, 0.2f}, 0.02f);
    }
}

void Tyres(MeshBuilder& mesh) {
    for (int i = 0; i < 4; ++i) {
        mesh.SetPaint(i == 2 ? White : Rubber);
        mesh.Lathe({(i % 2 ? 0.04f : -0.03f), 0.14f + static_cast<float>(i) * 0.27f, 0}, Y,
                   {{-0.13f, 0.24f}, {-0.1f, 0.43f}, {0.1f, 0.43f}, {0.13f, 0.24f}, {-0.13f, 0.24f}}, 16);
    }
}

void FoodBoard(MeshBuilder& mesh) { // leans against itself
    for (const float side : Sides) {
        mesh.Place({0, 0.55f, side * 0.2f}, AngleAxis(side * 18, X));
        Box(mesh, DarkWood, Vec3(0), {0.7f, 1.1f, 0.05f}, 0.02f);
        Box(mesh, {Hex(0x2A3A3A), 0.05f}, {0, 0, side * 0.03f}, {0.58f, 0.94f, 0.02f});
        for (const float y : {0.3f, 0.1f, -0.1f, -0.3f})
            Box(mesh, y > 0.2f ? Yellow : White, {0, y, side * 0.045f}, {0.4f, 0.05f, 0.01f});
    }
    mesh.Place(Vec3(0));
}

void ParkingMeter(MeshBuilder& mesh) {
    Bar(mesh, DarkSteel, {0, 0, 0}, {0, 1.1f, 0}, 0.04f);
    mesh.SetPaint(Teal);
    mesh.Loft({{{0, 1.05f, 0}, 0.11f, 0.08f, 3}, {{0, 1.3f, 0}, 0.14f, 0.10f, 3}, {{0, 1.46f, 0}, 0.08f, 0.06f, 3}});
    Box(mesh, Glass, {0, 1.33f, -0.1f}, {0.16f, 0.1f, 0.03f});
}

void Bicycle(MeshBuilder& mesh) {
    for (const float z : {-0.52f, 0.52f}) {
        mesh.SetPaint(Rubber);
        mesh.Lathe({0, 0.33f, z}, X,
                   {{-0.02f, 0.29f}, {-0.02f, 0.33f}, {0.02f, 0.33f}, {0.02f, 0.29f}, {-0.02f, 0.29f}}, 18);
        for (int i = 0; i < 4; ++i) {
            const Vec3 out = AngleAxis(static_cast<float>(i) * 45, X) * Y * 0.29f;
            Bar(mesh, Steel, Vec3(0, 0.33f, z) - out, Vec3(0, 0.33f, z) + out, 0.006f);
        }
    }
    const Vec3 rear(0, 0.33f, -0.52f), front(0, 0.33f, 0.52f), seat(0, 0.82f, -0.2f), head(0, 0.86f, 0.36f),
        pedal(0, 0.3f, -0.04f);
    for (const auto& [a, b] :
         {std::pair{rear, seat}, {rear, pedal}, {pedal, seat}, {pedal, head}, {seat, head}, {head, front}})
        Bar(mesh, Red, a, b, 0.022f);
    Box(mesh, Rubber, seat + Y * 0.06f, {0.14f, 0.05f, 0.26f}, 0.02f);
    Bar(mesh, Steel, head + Vec3(-0.28f, 0.14f, 0), head + Vec3(0.28f, 0.14f, 0), 0.016f);
}

// ---- Things that break or stand.

void Ladder(MeshBuilder& mesh) {
    for (const float side : Sides)
        for (const float x : Sides)
            Bar(mesh, Yellow, {x * 0.32f, 0, side * 0.55f}, {x * 0.22f, 2.2f, side * 0.05f}, 0.035f);
    for (int i = 1; i < 7; ++i) {
        const float part = static_cast<float>(i) / 7, x = 0.32f - 0.1f * part;
        Bar(mesh, Steel, {-x, 2.2f * part, 0.55f - 0.5f * part}, {x, 2.2f * part, 0.55f - 0.5f * part}, 0.025f);
    }
}

void Table(MeshBuilder& mesh) {
    Box(mesh, Wood, {0, 0.74f, 0}, {1.9f, 0.06f, 0.8f}, 0.02f);
    for (const float x : Sides)
        for (const float z : Sides)
            Bar(mesh, DarkSteel, {x * 0.85f, 0, z * 0.32f}, {x * 0.7f, 0.72f, z * 0.28f}, 0.025f);
}

void Monitor(MeshBuilder& mesh) {
    Box(mesh, DarkSteel, {0, 0.7f, 0}, {1.5f, 1.0f, 0.14f}, 0.04f);
    Box(mesh, {Hex(0x2BE0D0), 0.3f, 0.8f}, {0, 0.72f, -0.08f}, {1.34f, 0.82f, 0.02f});
    Box(mesh, DarkSteel, {0, 0.08f, 0}, {0.8f, 0.16f, 0.5f}, 0.03f);
}

void Dumpster(MeshBuilder& mesh) {
    mesh.SetPaint(Green);
    mesh.Loft({{{0, 0.15f, 0}, 1.0f, 0.5f, 8}, {{0, 1.25f, 0}, 1.15f, 0.68f, 8}}, X, 16);
    Box(mesh, DarkSteel, {0, 1.3f, 0}, {2.34f, 0.07f, 1.4f}, 0.02f);
    for (const float x : Sides) {
        Box(mesh, DarkSteel, {x * 1.16f, 0.9f, 0}, {0.12f, 0.12f, 0.9f});
        for (const float z : Sides) Drum(mesh, Rubber, {x * 0.85f - 0.04f, 0.1f, z * 0.36f}, X, 0.08f, 0.1f, 10);
    }
}

void Steps(MeshBuilder& mesh) {
    for (int i = 0; i < 3; ++i) {
        const float step = static_cast<float>(i);
        Box(mesh, Steel, {0, 0.11f + step * 0.22f, step * 0.3f - 0.3f}, {1.3f, 0.22f, 0.9f - step * 0.06f}, 0.015f);
    }
}

void Crate(MeshBuilder& mesh) {
    Box(mesh, Wood, {0, 0.5f, 0}, {0.94f, 0.94f, 0.94f});
    for (const float side : Sides) Box(mesh, Reflector, {0, 0.68f, side * 0.47f}, {0.5f, 0.14f, 0.03f});
    for (const float a : Sides)
        for (const float b : Sides) {
            Bar(mesh, DarkWood, {a * 0.46f, 0.03f, b * 0.46f}, {a * 0.46f, 0.97f, b * 0.46f}, 0.05f);
            Bar(mesh, DarkWood, {-0.48f, 0.5f + a * 0.46f, b * 0.46f}, {0.48f, 0.5f + a * 0.46f, b * 0.46f}, 0.05f);
            Bar(mesh, DarkWood, {b * 0.46f, 0.5f + a * 0.46f, -0.48f}, {b * 0.46f, 0.5f + a * 0.46f, 0.48f}, 0.05f);
        }
    for (const float side : Sides)
        Bar(mesh, DarkWood, {-0.42f, 0.08f, side * 0.48f}, {0.42f, 0.92f, side * 0.48f}, 0.04f);
}

void Guardrail(MeshBuilder& mesh, const Paint& paint) {
    for (const float x : {-1.3f, 0.0f, 1.3f}) Box(mesh, DarkSteel, {x, 0.4f, 0.06f}, {0.12f, 0.8f, 0.12f});
    for (int i = 0; i < 8; ++i)
        Box(mesh, i % 2 ? paint : White, {-1.4f + 0.4f * static_cast<float>(i), 0.64f, -0.04f}, {0.4f, 0.3f, 0.06f});
    for (const float x : {-1.3f, 1.3f}) Drum(mesh, Beacon, {x, 0.8f, 0.06f}, Y, 0.16f, 0.09f, 10);
}

void Barrel(MeshBuilder& mesh) {
    Drum(mesh, Orange, Vec3(0), Y, 0.92f, 0.3f, 16);
    for (const float y : {0.02f, 0.3f, 0.58f, 0.86f})
        Drum(mesh, y == 0.3f ? BrightWhite : DarkSteel, {0, y, 0}, Y, y == 0.3f ? 0.22f : 0.05f, 0.315f, 16);
}

void Barricade(MeshBuilder& mesh, const Paint& one, const Paint& other) { // a heavy foot, narrow above
    for (int i = 0; i < 5; ++i) {
        const float x = -0.8f + 0.4f * static_cast<float>(i);
        mesh.SetPaint(i % 2 ? other : one);
        mesh.Place({x, 0, 0});
        const Vec3 profile[] = {{0, 0, 0.3f}, {0, 0.16f, 0.3f}, {0, 0.36f, 0.14f}, {0, 0.9f, 0.09f}};
        const auto at = [&](int k, float side, float face) { return profile[k] * Vec3(1, 1, face) + X * side * 0.2f; };
        for (int k = 0; k < 3; ++k) {
            mesh.Quad(at(k, -1, -1), at(k + 1, -1, -1), at(k + 1, 1, -1), at(k, 1, -1));
            mesh.Quad(at(k, 1, 1), at(k + 1, 1, 1), at(k + 1, -1, 1), at(k, -1, 1));
            for (const float side : Sides)
                side > 0 ? mesh.Quad(at(k, 1, -1), at(k + 1, 1, -1), at(k + 1, 1, 1), at(k, 1, 1))
                         : mesh.Quad(at(k, -1, 1), at(k + 1, -1, 1), at(k + 1, -1, -1), at(k, -1, -1));
        }
        mesh.Quad(at(3, -1, -1), at(3, -1, 1), at(3, 1, 1), at(3, 1, -1));
    }
    mesh.Place(Vec3(0));
    for (const float x : {-0.7f, 0.7f}) Drum(mesh, Beacon, {x, 0.9f, 0}, Y, 0.16f, 0.09f, 10);
}

void Bench(MeshBuilder& mesh) {
    for (const float z : {-0.2f, -0.06f, 0.08f, 0.22f}) Box(mesh, Wood, {0, 0.46f, z}, {1.8f, 0.05f, 0.11f});
    for (const float y : {0.68f, 0.84f}) Box(mesh, Wood, {0, y, -0.28f}, {1.8f, 0.12f, 0.04f});
    for (const float x : Sides) {
        Bar(mesh, DarkSteel, {x * 0.75f, 0, 0.2f}, {x * 0.75f, 0.44f, 0.2f}, 0.03f);
        Bar(mesh, DarkSteel, {x * 0.75f, 0, -0.3f}, {x * 0.75f, 0.92f, -0.3f}, 0.03f);
    }
}

void Boulder(MeshBuilder& mesh) {
    std::uint32_t seed = 9;
    float wobble[7][8];
    for (auto& row : wobble)
        for (float& value : row) value = 0.85f + 0.3f * Chance(seed, 0, 1);
    mesh.AddNet(
        7, 9,
        [&](int row, int column) {
            // Rounded turns: exact ones would change its size a little, and with it seeded races.
            const float up = 3.1416f * static_cast<float>(row) / 6,
                        around = 6.2832f * static_cast<float>(column % 8) / 8;
            const float radius = 1.15f * (row % 6 ? wobble[row][column % 8] : 1);
            return Vec3(std::sin(up) * std::cos(around), 0.85f - std::cos(up), std::sin(up) * std::sin(around)) *
                   radius;
        },
        [&](int, int) {
            const float shade = 0.92f + 0.16f * Chance(seed, 0, 1);
            return Paint{{Rock.colour.r * shade, Rock.colour.g * shade, Rock.colour.b * shade}, 0};
        },
        true);
}

void ElectricPole(MeshBuilder& mesh) {
    Drum(mesh, DarkWood, Vec3(0), Y, 8, 0.16f, 8);
    for (const float y : {6.6f, 7.4f}) {
        Box(mesh, DarkWood, {0, y, 0}, {2.4f, 0.14f, 0.14f});
        for (const float x : {-1.05f, -0.5f, 0.5f, 1.05f}) Drum(mesh, White, {x, y + 0.07f, 0}, Y, 0.18f, 0.06f, 8);
    }
}

void WreckingBall(MeshBuilder& mesh) {
    mesh.SetPaint(DarkSteel);
    mesh.Ball({0, 1.3f, 0}, Vec3(1.1f), 16);
    Drum(mesh, Yellow, {0, 1.26f, 0}, Y, 0.1f, 1.13f, 18);
    Bar(mesh, Steel, {0, 2.3f, 0}, {0, 9, 0}, 0.06f);
}

void Crane(MeshBuilder& mesh) {
    for (const float x : Sides)
        for (const float z : Sides) Bar(mesh, Yellow, {x * 0.7f, 0, z * 0.7f}, {x * 0.7f, 11, z * 0.7f}, 0.1f);
    for (int i = 0; i < 7; ++i) {
        const float y = static_cast<float>(i) * 1.6f;
        for (const float side : Sides) {
            Bar(mesh, Yellow, {-0.7f, y, side * 0.7f}, {0.7f, y + 1.5f, side * 0.7f}, 0.05f);
            Bar(mesh, Yellow, {side * 0.7f, y, -0.7f}, {side * 0.7f, y + 1.5f, 0.7f}, 0.05f);
        }
    }
    Box(mesh, Concrete, {0, 0.35f, 0}, {2.2f, 0.7f, 2.2f}, 0.08f);
    Box(mesh, Yellow, {0, 11.3f, 2.5f}, {0.8f, 0.6f, 9}, 0.05f);
    Box(mesh, Glass, {0, 10.6f, 1.2f}, {1.1f, 1, 1.1f}, 0.08f);
    Box(mesh, Concrete, {0, 11, -2.6f}, {1.2f, 1.2f, 1.2f});
}

void Hydrant(MeshBuilder& mesh) {
    mesh.SetPaint(Red);
    mesh.Lathe(Vec3(0), Y,
               {{0, 0.01f},
                {0, 0.2f},
                {0.08f, 0.2f},
                {0.08f, 0.14f},
                {0.56f, 0.14f},
                {0.58f, 0.18f},
                {0.64f, 0.18f},
                {0.74f, 0.09f},
                {0.8f, 0.01f}},
               14);
    for (const float side : Sides) Drum(mesh, Yellow, {side * 0.12f, 0.42f, 0}, X * side, 0.1f, 0.07f, 10);
}

// ---- Vehicles.

void Wheels(MeshBuilder& mesh, float halfTrack, float radius, std::initializer_list<float> axles) {
    for (const float z : axles)
        for (const float side : Sides) {
            const Vec3 hub(side * halfTrack, radius, z);
            Drum(mesh, Rubber, hub - X * side * 0.13f, X * side, 0.26f, radius, 16);
            Drum(mesh, Steel, hub + X * side * 0.13f, X * side, 0.02f, radius * 0.55f, 10);
        }
}

void Lights(MeshBuilder& mesh, float halfWidth, float height, float front, float back, bool isWreck = false) {
    for (const float side : Sides) {
        Box(mesh, isWreck ? Soot : Lamp, {side * halfWidth, height, front}, {0.28f, 0.14f, 0.06f}, 0.02f);
        Box(mesh, isWreck ? Soot : TailLight, {side * halfWidth, height, back}, {0.24f, 0.12f, 0.06f}, 0.02f);
    }
}

void Car(MeshBuilder& mesh, const Paint& body, bool isTaxi = false, bool isWreck = false) {
    mesh.SetPaint(body);
    mesh.Loft({{{0, 0.62f, -2.05f}, 0.78f, 0.22f, 5},
               {{0, 0.64f, -1.7f}, 0.90f, 0.32f, 5},
               {{0, 0.64f, 1.3f}, 0.90f, 0.32f, 5},
               {{0, 0.56f, 2.0f}, 0.78f, 0.20f, 5}},
              X, 16);
    mesh.SetPaint(isWreck ? Soot : Glass);
    mesh.Loft({{{0, 0.94f, -1.4f}, 0.72f, 0.06f, 4},
               {{0, 1.14f, -0.9f}, 0.70f, 0.26f, 4},
               {{0, 1.14f, 0.2f}, 0.70f, 0.26f, 4},
               {{0, 0.94f, 0.9f}, 0.74f, 0.06f, 4}},
              X, 14);
    Box(mesh, body, {0, 1.41f, -0.36f}, {1.26f, 0.06f, 1.25f}, 0.02f);
    Box(mesh, DarkSteel, {0, 0.38f, 0}, {1.72f, 0.16f, 4.1f}, 0.04f);
    Wheels(mesh, 0.82f, 0.33f, {-1.3f, 1.25f});
    Lights(mesh, 0.58f, 0.66f, 1.94f, -2.06f, isWreck);
    if (isTaxi) {
        Box(mesh, Lamp, {0, 1.54f, -0.36f}, {0.5f, 0.2f, 0.2f}, 0.03f);
        for (int i = -6; i <= 6; ++i)
            for (const float side : Sides)
                Box(mesh, i % 2 ? White : DarkSteel, {side * 0.9f, 0.72f, static_cast<float>(i) * 0.2f},
                    {0.03f, 0.1f, 0.2f});
    }
}

void Cab(MeshBuilder& mesh, const Paint& paint, float front) {
    Box(mesh, paint, {0, 1.5f, front - 0.8f}, {2.2f, 2.0f, 1.6f}, 0.16f);
    Box(mesh, Glass, {0, 1.9f, front + 0.01f}, {1.9f, 0.75f, 0.06f}, 0.03f);
    for (const float side : Sides) Box(mesh, Glass, {side * 1.1f, 1.9f, front - 0.7f}, {0.04f, 0.65f, 0.8f});
    Box(mesh, DarkSteel, {0, 0.72f, front + 0.04f}, {2.2f, 0.3f, 0.16f}, 0.04f);
}

void Truck(MeshBuilder& mesh, const Paint& cab, const Paint& load, const Paint& stripe) {
    Cab(mesh, cab, 3.2f);
    Box(mesh, DarkSteel, {0, 0.72f, -0.4f}, {1.6f, 0.22f, 6.6f});
    Box(mesh, load, {0, 2.15f, -1.1f}, {2.4f, 2.6f, 5.2f}, 0.06f);
    for (const float side : Sides) Box(mesh, stripe, {side * 1.21f, 2.1f, -1.1f}, {0.03f, 0.7f, 5.0f});
    Box(mesh, stripe, {0, 2.1f, -3.71f}, {2.2f, 0.7f, 0.03f});
    Wheels(mesh, 1.0f, 0.46f, {-2.8f, -1.7f, 2.2f});
    Lights(mesh, 0.86f, 0.95f, 3.26f, -3.74f);
}

void Tanker(MeshBuilder& mesh) {
    Cab(mesh, Red, 4.4f);
    Box(mesh, DarkSteel, {0, 0.8f, -0.4f}, {1.4f, 0.22f, 8.4f});
    mesh.SetPaint(Steel);
    mesh.Lathe({0, 2.0f, -4.5f}, Z,
               {{0, 0.01f}, {0.05f, 0.9f}, {0.3f, 1.15f}, {6.5f, 1.15f}, {6.75f, 0.9f}, {6.8f, 0.01f}}, 20);
    for (const float z : {-3.4f, -1.2f, 1.0f}) Drum(mesh, Orange, {0, 2.0f, z}, Z, 0.14f, 1.18f, 20);
    Wheels(mesh, 1.0f, 0.48f, {-3.6f, -2.5f, 3.4f});
    Lights(mesh, 0.86f, 0.95f, 4.46f, -4.64f);
}

void Bus(MeshBuilder& mesh, const Paint& paint) {
    Box(mesh, paint, {0, 1.75f, 0}, {2.5f, 2.5f, 9.4f}, 0.2f);
    Box(mesh, White, {0, 2.98f, 0}, {2.2f, 0.14f, 8.8f}, 0.05f);
    for (const float side : Sides)
        for (int i = -3; i <= 3; ++i)
            Box(mesh, Glass, {side * 1.25f, 2.15f, static_cast<float>(i) * 1.2f}, {0.04f, 0.85f, 1.02f}, 0.01f);
    for (const float end : Sides) Box(mesh, Glass, {0, 2.1f, end * 4.7f}, {2.1f, 1.0f, 0.05f}, 0.02f);
    Wheels(mesh, 1.12f, 0.48f, {-2.9f, 2.9f});
    Lights(mesh, 0.95f, 0.95f, 4.72f, -4.72f);
}

void Van(MeshBuilder& mesh) {
    mesh.SetPaint(White);
    mesh.Loft({{{0, 1.2f, -2.4f}, 0.98f, 0.84f, 7},
               {{0, 1.22f, 1.1f}, 0.98f, 0.86f, 7},
               {{0, 0.92f, 2.1f}, 0.92f, 0.5f, 6},
               {{0, 0.8f, 2.5f}, 0.84f, 0.3f, 6}},
              X, 18);
    Box(mesh, Teal, {0, 0.86f, -0.4f}, {2.0f, 0.26f, 4.0f});
    mesh.Place({0, 1.66f, 1.72f}, AngleAxis(-44, X));
    Box(mesh, Glass, Vec3(0), {1.6f, 0.9f, 0.08f}, 0.02f);
    mesh.Place(Vec3(0));
    Wheels(mesh, 0.9f, 0.37f, {-1.6f, 1.6f});
    Lights(mesh, 0.66f, 0.82f, 2.46f, -2.42f);
}

const std::map<std::string, PropShape, std::less<>>& Shapes() {
    static const std::map<std::string, PropShape, std::less<>> shapes{
        {"DEFAULT_OBSTACLE_TYPE", Crate},
        {"CRATE", Crate},
        {"ROAD_SIGN", RoadSign},
        {"TRAFIC_CONE", Cone},
        {"STEEL_CHAIR", Chair},
        {"TIRES", Tyres},
        {"FOODBOARD", FoodBoard},
        {"TRASH_CAN", [](MeshBuilder& mesh) { Bin(mesh, Steel); }},
        {"BIN", [](MeshBuilder& mesh) { Bin(mesh, Green); }},
        {"CHAIN_LINK_FENCE", [](MeshBuilder& mesh) { Fence(mesh, true); }},
        {"FENCE_CHAIN", [](MeshBuilder& mesh) { Fence(mesh, true); }},
        {"FENCE_STEEL", [](MeshBuilder& mesh) { Fence(mesh, false); }},
        {"PARKING_METER", ParkingMeter},
        {"BICYCLE", Bicycle},
        {"LADDER", Ladder},
        {"TABLE", Table},
        {"MONITOR", Monitor},
        {"DUMPSTER", Dumpster},
        {"STEEL_STEPS", Steps},
        {"BARREL", Barrel},
        {"CONSTRUCTION_GUARDRAIL", [](MeshBuilder& mesh) { Guardrail(mesh, Orange); }},
        {"GRIX_METAL_GUARDRAIL", [](MeshBuilder& mesh) { Guardrail(mesh, Red); }},
        {"BARRICADE_PLASTIC", [](MeshBuilder& mesh) { Barricade(mesh, Orange, White); }},
        {"BARRICADE_WATER", [](MeshBuilder& mesh) { Barricade(mesh, Red, White); }},
        {"BARRICADE_CONCRETE", [](MeshBuilder& mesh) { Barricade(mesh, Concrete, Concrete); }},
        {"BARRICADE_CONCRETE_POLE",
         [](MeshBuilder& mesh) {
             Drum(mesh, Concrete, Vec3(0), Y, 1.1f, 0.2f);
             Drum(mesh, Yellow, {0, 0.7f, 0}, Y, 0.2f, 0.21f);
         }},
        {"BENCHES", Bench},
        {"BOLDER_ROCK", Boulder},
        {"WOOD_ELECTRIC_POLE", ElectricPole},
        {"WREAKING_BALL", WreckingBall},
        {"CRANE", Crane},
        {"FIRE_HYDRANT", Hydrant},
        {"DAMAGED_CAR", [](MeshBuilder& mesh) { Car(mesh, {Hex(0x8A5A4A), 0.05f}, false, true); }},
        {"CAR", [](MeshBuilder& mesh) { Car(mesh, Teal); }},
        {"SUNDAY_DRIVER", [](MeshBuilder& mesh) { Car(mesh, {Hex(0xF2D7A8), 0.3f}); }},
        {"CAR_BLUE", [](MeshBuilder& mesh) { Car(mesh, Blue); }},
        {"CAR_RED", [](MeshBuilder& mesh) { Car(mesh, Red); }},
        {"TAXI", [](MeshBuilder& mesh) { Car(mesh, Yellow, true); }},
        {"TEMPO", Van},
        {"TANKER_TRUCK", Tanker},
        {"DELIVERY_TRUCK", [](MeshBuilder& mesh) { Truck(mesh, Orange, White, Orange); }},
        {"GENERIC_TRUCK", [](MeshBuilder& mesh) { Truck(mesh, Blue, {Hex(0xC8C0C8), 0.1f}, Blue); }},
        {"GRIX_TRUCK", [](MeshBuilder& mesh) { Truck(mesh, {Hex(0x241B3F), 0.3f}, {Hex(0x241B3F), 0.2f}, Gold); }},
        {"BUS", [](MeshBuilder& mesh) { Bus(mesh, Yellow); }},
        {"BUS_BLUE", [](MeshBuilder& mesh) { Bus(mesh, Blue); }}};
    return shapes;
}

} // namespace

const PropShape* FindPropShape(const std::string& name) {
    const auto found = Shapes().find(name);
    return found == Shapes().end() ? nullptr : &found->second;
}

void BuildChest(MeshBuilder& box, MeshBuilder& lid, const Colour& colour) {
    const Paint body{colour, 0.35f}, inside{Hex(0x2A2150), 0.1f};
    // Walls around an inside that shines when the lid is up.
    for (const float side : Sides) {
        Box(box, body, {side * 0.62f, 0.32f, 0}, {0.08f, 0.6f, 0.84f}, 0.02f);
        Box(box, body, {0, 0.32f, side * 0.39f}, {1.2f, 0.6f, 0.08f}, 0.02f);
    }
    Box(box, inside, {0, 0.05f, 0}, {1.2f, 0.06f, 0.8f});
    Box(box, {Hex(0xFFE9A8), 0, 1.6f}, {0, 0.34f, 0}, {1.14f, 0.04f, 0.72f});
    for (const float x : {-0.45f, 0.45f}) Box(box, Gold, {x, 0.32f, 0.43f}, {0.12f, 0.62f, 0.05f}, 0.015f);
    for (const float side : Sides)
        for (const float z : Sides) Box(box, Gold, {side * 0.63f, 0.08f, z * 0.4f}, {0.12f, 0.16f, 0.12f}, 0.02f);
    lid.Place(-ChestHinge);
    lid.SetPaint(body);
    constexpr int Pieces = 8;
    const auto at = [](int i, float x, float radius) {
        const float angle = HalfTurn * static_cast<float>(i) / Pieces;
        return Vec3(x, 0.62f + std::sin(angle) * radius * 0.72f, -std::cos(angle) * radius);
    };
    const auto arch = [&](const Paint& paint, float left, float right, float radius) {
        lid.SetPaint(paint);
        for (int i = 0; i < Pieces; ++i) {
            lid.Quad(at(i, left, radius), at(i + 1, left, radius), at(i + 1, right, radius), at(i, right, radius));
            lid.Triangle(Vec3(left, 0.62f, 0), at(i + 1, left, radius), at(i, left, radius));
            lid.Triangle(Vec3(right, 0.62f, 0), at(i, right, radius), at(i + 1, right, radius));
        }
    };
    arch(body, -0.66f, 0.66f, 0.43f);
    for (const float x : {-0.45f, 0.45f}) arch(Gold, x - 0.06f, x + 0.06f, 0.455f);
    lid.SetPaint(inside);
    lid.Quad({-0.66f, 0.62f, 0.43f}, {-0.66f, 0.62f, -0.43f}, {0.66f, 0.62f, -0.43f}, {0.66f, 0.62f, 0.43f});
    Box(lid, Gold, {0, 0.6f, 0.46f}, {0.24f, 0.26f, 0.08f}, 0.03f);
    Box(lid, inside, {0, 0.58f, 0.505f}, {0.06f, 0.1f, 0.02f});
}
