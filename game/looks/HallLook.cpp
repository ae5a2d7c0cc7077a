#include "HallLook.h"

#include "MeshPart.h"
#include "engine/graphics/Renderers.h"

#include <cmath>

using namespace engine;

namespace {

const Paint Dark{Hex(0x221B42), 0.2f}, Wall{Hex(0x3A3064), 0.1f}, Gold{Hex(0xFFC629), 0.2f, 0.5f},
    Coral{Hex(0xF2413B), 0.1f, 0.15f}, Neon{Hex(0x2BE0D0), 0, 2.2f}, Lamp{Hex(0xFFF0D0), 0, 3};

void AddWalls(MeshBuilder& mesh) {
    mesh.SetPaint(Wall);
    for (const float side : {-1.0f, 1.0f}) mesh.Box({side * 9.5f, 3.5f, 7}, {4.5f, 3.5f, 0.3f});
    mesh.Box({0, 0.55f, 7}, {5, 0.55f, 0.3f});
    mesh.Box({0, 6.6f, 7}, {5, 0.6f, 0.3f});
    mesh.SetPaint(Dark);
    for (const float x : {-5.0f, -1.7f, 1.7f, 5.0f}) mesh.Box({x, 3.5f, 6.9f}, {0.10f, 3, 0.25f});
    mesh.Box({0, 3.9f, 6.9f}, {5, 0.07f, 0.2f});
    mesh.SetPaint(Neon);
    mesh.Box({0, 1.16f, 6.65f}, {5.1f, 0.035f, 0.03f});
    mesh.Box({0, 6, 6.65f}, {5.1f, 0.035f, 0.03f});
}

void AddBanner(MeshBuilder& mesh, float x) {
    mesh.SetPaint(Coral);
    mesh.Box({x, 3.9f, 6.6f}, {1.15f, 2.4f, 0.04f});
    mesh.SetPaint(Gold);
    mesh.Box({x, 1.55f, 6.58f}, {1.15f, 0.08f, 0.05f});
    // A flash of lightning from two pieces.
    mesh.Quad({x + 0.45f, 5.3f, 6.54f}, {x + 0.15f, 3.9f, 6.54f}, {x - 0.1f, 3.9f, 6.54f}, {x - 0.5f, 3.6f, 6.54f});
    mesh.Quad({x + 0.5f, 4.2f, 6.54f}, {x + 0.1f, 3.9f, 6.54f}, {x - 0.45f, 2.5f, 6.54f}, {x - 0.15f, 3.9f, 6.54f});
}

void AddShelves(MeshBuilder& mesh, float side) {
    const float x = side * 10.4f;
    mesh.SetPaint(Dark);
    mesh.Box({x, 1.4f, 5.8f}, {1.6f, 0.06f, 0.5f});
    mesh.Box({x, 2.5f, 5.8f}, {1.6f, 0.06f, 0.5f});
    for (int i = 0; i < 5; ++i) {
        const float place = x + static_cast<float>(i - 2) * 0.6f, extra = static_cast<float>(i % 3) * 0.05f;
        mesh.SetPaint({i % 2 ? Hex(0xF28A3C) : Hex(0x17B8AE), 0.15f});
        mesh.Box({place, 1.70f + extra, 5.8f}, {0.24f, 0.24f + extra, 0.3f}, 0.03f);
        mesh.SetPaint({i % 2 ? Hex(0x8A55F0) : Hex(0xFFC629), 0.15f});
        mesh.Box({place, 2.76f, 5.8f}, {0.22f, 0.2f, 0.3f}, 0.03f);
    }
    mesh.SetPaint({Hex(0x1C1830), 0.1f}); // tyres
    for (int i = 0; i < 4; ++i)
        mesh.Lathe({side * 5.9f, 0.16f + static_cast<float>(i) * 0.29f, 5.6f}, {0, 1, 0},
                   {{-0.13f, 0.24f}, {-0.12f, 0.42f}, {0, 0.47f}, {0.12f, 0.42f}, {0.13f, 0.24f}}, 18);
    mesh.SetPaint(Lamp);
    mesh.Box({side * 4.5f, 6.2f, 1}, {0.12f, 0.04f, 3.5f});
}

void AddBench(MeshBuilder& mesh) {
    mesh.SetPaint({Hex(0xD8343C), 0.35f}); // the tool cabinet
    mesh.Box({4.15f, 0.62f, 4.7f}, {0.75f, 0.55f, 0.35f}, 0.05f);
    mesh.SetPaint({Hex(0x8C1C30), 0.3f});
    for (int i = 0; i < 4; ++i)
        mesh.Box({4.15f, 0.28f + static_cast<float>(i) * 0.24f, 4.34f}, {0.66f, 0.095f, 0.02f}, 0.02f);
    mesh.SetPaint({Hex(0xE8ECF6), 0.9f});
    for (int i = 0; i < 4; ++i) mesh.Box({4.15f, 0.31f + static_cast<float>(i) * 0.24f, 4.30f}, {0.3f, 0.018f, 0.02f});
    mesh.SetPaint({Hex(0xFFC629), 0.8f, 0.25f}); // a cup on top
    mesh.Lathe({3.85f, 1.17f, 4.7f}, {0, 1, 0},
               {{0, 0.14f},
                {0.05f, 0.13f},
                {0.07f, 0.04f},
                {0.2f, 0.04f},
                {0.26f, 0.14f},
                {0.46f, 0.19f},
                {0.47f, 0.15f},
                {0.3f, 0.02f}},
               18);
    mesh.SetPaint({Hex(0x2BE0D0), 0.3f});
    mesh.Lathe({4.45f, 1.17f, 4.65f}, {0, 1, 0},
               {{0, 0.01f}, {0, 0.1f}, {0.24f, 0.1f}, {0.3f, 0.05f}, {0.36f, 0.05f}, {0.36f, 0.01f}}, 14);
    mesh.SetPaint({Hex(0x1C1830), 0.15f}); // tyres on the other side
    for (int i = 0; i < 3; ++i)
        mesh.Lathe({-4.2f, 0.15f + static_cast<float>(i) * 0.28f, 4.6f}, {0, 1, 0},
                   {{-0.13f, 0.24f}, {-0.12f, 0.42f}, {0, 0.47f}, {0.12f, 0.42f}, {0.13f, 0.24f}}, 20);
    mesh.SetPaint({Hex(0xF28A3C), 0.3f});
    mesh.Box({-3.35f, 0.3f, 4.9f}, {0.24f, 0.3f, 0.16f}, 0.05f); // a fuel can
    mesh.Tube({{-3.5f, 0.6f, 4.9f}, {-3.45f, 0.72f, 4.9f}, {-3.25f, 0.72f, 4.9f}, {-3.2f, 0.6f, 4.9f}}, 0.03f);
}

// Bulbs on a slack wire along the window.
void AddBulbs(MeshBuilder& mesh) {
    for (int span = -2; span < 2; ++span)
        for (int i = 0; i < 7; ++i) {
            const float part = (static_cast<float>(i) + 0.5f) / 7, x = (static_cast<float>(span) + part) * 2.6f,
                        y = 5.3f - 1.6f * part * (1 - part);
            mesh.SetPaint(Dark);
            mesh.Box({x, y + 0.08f, 6.3f}, {0.03f, 0.05f, 0.03f});
            mesh.SetPaint({i % 2 ? Hex(0xFFC870) : Hex(0xFF8A6A), 0, 2.4f});
            mesh.Ball({x, y, 6.3f}, Vec3(0.07f), 8);
        }
}

// Flat grounds have a surface of their own, without shine at a low angle.
MeshRef MakeFloor() {
    MeshBuilder mesh;
    for (int x = -8; x < 8; ++x) // a floor of large plates
        for (int z = -4; z < 4; ++z) {
            const float left = static_cast<float>(x) * 1.8f, near = static_cast<float>(z) * 2;
            mesh.SetPaint({(x + z) % 2 ? Hex(0x2E2556) : Hex(0x372C66), 0.06f});
            mesh.Quad({left, 0, near + 1.97f}, {left + 1.77f, 0, near + 1.97f}, {left + 1.77f, 0, near},
                      {left, 0, near});
        }
    mesh.SetPaint({Hex(0x171130)});
    mesh.Quad({-15, -0.01f, 8}, {15, -0.01f, 8}, {15, -0.01f, -8}, {-15, -0.01f, -8});
    return mesh.Build("ground");
}

MeshRef MakeRoom() {
    MeshBuilder mesh;
    AddWalls(mesh);
    for (const float side : {-1.0f, 1.0f}) {
        AddBanner(mesh, side * 7.1f);
        AddShelves(mesh, side);
    }
    AddBench(mesh);
    AddBulbs(mesh);
    return mesh.Build();
}

MeshRef MakeStage() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0x453A86), 0.3f});
    mesh.Lathe({0, 0, 0}, {0, 1, 0}, {{0, 2.75f}, {0.14f, 2.7f}, {HallStageHeight, 2.62f}}, 48);
    mesh.SetPaint({Hex(0xFFB040), 0, 2.4f});
    mesh.Lathe({0, 0.06f, 0}, {0, 1, 0}, {{0, 2.76f}, {0.02f, 2.77f}, {0.04f, 2.76f}}, 48);
    return mesh.Build();
}

// Rings of coloured fields: the disc, a golden line, and a finishing flag around both.
MeshRef MakeStageTop() {
    struct Ring {
        float inner, outer;
        int fields;
        Colour even, odd;
    };
    const Colour disc = Hex(0x473678), white = Hex(0xE9DFF6), black = Hex(0x1A1238);
    MeshBuilder mesh;
    for (const Ring& ring : {Ring{0, 2.04f, 48, disc, disc}, Ring{2.04f, 2.09f, 48, Hex(0xFFC629), Hex(0xFFC629)},
                             Ring{2.09f, 2.16f, 48, disc, disc}, Ring{2.16f, 2.29f, 72, white, black},
                             Ring{2.29f, 2.42f, 72, black, white}, Ring{2.42f, 2.63f, 48, disc, disc}})
        for (int i = 0; i < ring.fields; ++i) {
            const auto corner = [&ring](int field, float radius) {
                const float angle = FullTurn * static_cast<float>(field) / static_cast<float>(ring.fields);
                return Vec3(std::sin(angle) * radius, HallStageHeight, std::cos(angle) * radius);
            };
            mesh.SetPaint({i % 2 ? ring.odd : ring.even});
            mesh.Quad(corner(i, ring.outer), corner(i + 1, ring.outer), corner(i + 1, ring.inner),
                      corner(i, ring.inner));
        }
    return mesh.Build("ground");
}

// A stranded ship with lit windows; `list` is how far it leans.
void AddShip(MeshBuilder& mesh, Vec3 place, float size, float list, std::uint32_t hull) {
    mesh.Place(place, AngleAxis(list, {0, 0, 1}), Vec3(size));
    const auto paint = [&mesh](std::uint32_t colour, float glow = 0) { mesh.SetPaint({Hex(colour), 0, glow}); };
    paint(hull);
    mesh.Loft({{{-2.3f, 0.50f, 0}, 0.35f, 0.10f, 3},
               {{-1.9f, 0.40f, 0}, 0.40f, 0.32f, 3},
               {{0.4f, 0.34f, 0}, 0.45f, 0.34f, 3},
               {{1.7f, 0.46f, 0}, 0.35f, 0.34f, 3},
               {{2.6f, 0.74f, 0}, 0.10f, 0.14f, 3}},
              {0, 0, 1}, 10);
    mesh.Box({-1.1f, 0.98f, 0}, {0.62f, 0.26f, 0.3f});
    mesh.Box({-1.2f, 1.38f, 0}, {0.40f, 0.16f, 0.25f});
    mesh.Limb({-1.5f, 1.4f, 0}, {-1.62f, 2.1f, 0}, 0.14f, 0.14f, 8);
    mesh.Limb({0.7f, 0.6f, 0}, {0.72f, 2.2f, 0}, 0.035f, 0.02f, 5);
    mesh.Limb({0.72f, 2.1f, 0}, {1.9f, 0.9f, 0}, 0.012f, 0.012f, 4);
    mesh.Limb({0.72f, 2.1f, 0}, {-0.5f, 1.2f, 0}, 0.012f, 0.012f, 4);
    paint(0xFFD070, 2.2f);
    for (int i = 0; i < 5; ++i)
        mesh.Box({-1.58f + static_cast<float>(i) * 0.24f, 1.02f, -0.31f}, {0.06f, 0.06f, 0.01f});
    for (int i = 0; i < 3; ++i)
        mesh.Box({-1.42f + static_cast<float>(i) * 0.22f, 1.40f, -0.26f}, {0.07f, 0.05f, 0.01f});
    paint(0xFF5A70, 2.6f);
    mesh.Ball({0.72f, 2.24f, 0}, Vec3(0.06f), 6);
    mesh.Place({0, 0, 0});
}

MeshRef MakeView() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0x7A4A78)});
    mesh.Box({0, -1.6f, 40}, {70, 2, 26});
    mesh.SetPaint({Hex(0xFF9A88), 0, 0.35f}); // puddles that reflect the sky
    for (const Vec3 pool : {Vec3(-7, 0.41f, 24), Vec3(2.5f, 0.41f, 30), Vec3(8, 0.41f, 22), Vec3(-2, 0.41f, 42)})
        mesh.Lathe(pool, {0, 1, 0}, {{0, 3.2f}, {0.01f, 0.01f}}, 18);
    struct Mesa {
        float x, high, wide, far;
    };
    for (const Mesa& mesa : {Mesa{-19, 6.4f, 4.6f, 0}, Mesa{-12.5f, 4.2f, 3, 1}, Mesa{-5, 2.6f, 3.2f, 1},
                             Mesa{10, 3.4f, 3.4f, 1}, Mesa{15, 6.8f, 3.8f, 0}, Mesa{22, 5, 5, 0}})
        for (int band = 0; band < 4; ++band) { // darker towards the ground, paler in the distance
            constexpr std::uint32_t colours[] = {0x6E3C6C, 0x8A4A6E, 0xA45A6C, 0xC0706C};
            const float low = mesa.high * static_cast<float>(band) / 4,
                        width = mesa.wide * (1.14f - static_cast<float>(band) * 0.11f);
            mesh.SetPaint({Lerp(Hex(colours[band]), Hex(0xE07A74), 0.45f * mesa.far), 0});
            mesh.Loft({{{mesa.x, low, 50 + mesa.far * 5}, width, 2, 3},
                       {{mesa.x, low + mesa.high / 4, 50 + mesa.far * 5}, width * 0.92f, 1.8f, 3}},
                      {1, 0, 0}, 12);
        }
    AddShip(mesh, {-8.2f, 0.4f, 34}, 1.75f, 7, 0x4E2E62);
    AddShip(mesh, {9.6f, 0.4f, 40}, 1.9f, -9, 0x5C3668);
    mesh.SetPaint({Hex(0xFFB060), 0, 0.9f});
    mesh.Ball({3.4f, 5.4f, 60}, {4.6f, 4.6f, 0.1f}, 40);
    return mesh.Build("matt");
}

// Evening light that falls through the panes: soft beams, and bright patches on the floor.
MeshRef MakeSunlight() {
    MeshBuilder mesh;
    const auto add = [&mesh](Vec3 nearEnd, Vec3 farEnd, float nearWidth, float farWidth, float nearGlow,
                             float farGlow) {
        mesh.AddNet(
            2, 5,
            [=](int row, int column) {
                const float side = static_cast<float>(column) / 2 - 1;
                return (row ? farEnd : nearEnd) + Vec3(side * (row ? farWidth : nearWidth), 0, 0);
            },
            [=](int row, int column) {
                return Paint{Hex(0xFF9A5A), 0, (column == 0 || column == 4 ? 0 : 1) * (row ? farGlow : nearGlow)};
            },
            false);
    };
    add({0, 0.2f, 1.4f}, {0, 4.9f, 1.4f}, 2.5f, 0.4f, 0.02f, 0.30f); // from the lamp over the stage
    for (const float pane : {-3.35f, 0.0f, 3.35f}) {
        add({pane * 0.75f, 0.02f, 0.5f}, {pane, 0.02f, 6.4f}, 1.1f, 1.5f, 0, 0.34f);
        add({pane * 0.8f, 0.3f, 1.5f}, {pane, 4.8f, 6.6f}, 0.9f, 1.2f, 0, 0.13f);
    }
    return mesh.Build("glow");
}

// Dust that hangs in the light.
ParticleLook Motes() {
    ParticleLook look;
    look.surface = "glow";
    look.start = Hex(0xFFC890, 0);
    look.end = Hex(0xFFC890, 0.5f);
    look.lifeLow = 4, look.lifeHigh = 7;
    look.speedLow = 0.08f, look.speedHigh = 0.3f;
    look.angle = 180;
    look.startSize = 0.025f;
    look.rate = 4;
    return look;
}

} // namespace

Part& AddHall(Part& parent) {
    Part& hall = parent.Child("Hall");
    AddMesh(hall, "View", MakeView(), false);
    AddMesh(hall, "Room", MakeRoom());
    AddMesh(hall, "Floor", MakeFloor(), false);
    AddMesh(AddMesh(hall, "Stage", MakeStage()), "Top", MakeStageTop(), false);
    Part& light = AddMesh(hall, "Sunlight", MakeSunlight(), false);
    for (const Vec3 place : {Vec3(-2.4f, 1.2f, 1.5f), Vec3(1.9f, 1.8f, 2.2f), Vec3(0.2f, 2.1f, 3)}) {
        Part& motes = light.Child("Motes");
        motes.pose.position = place;
        motes.Add<Particles>([](Particles& particles) { particles.m_look = Motes(); });
    }
    return hall;
}
