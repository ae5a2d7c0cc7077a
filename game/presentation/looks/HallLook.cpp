#include "HallLook.h"

#include "engine/graphics/Renderers.h"

using namespace engine;

namespace {

const Paint Dark{Hex(0x221B42), 0.2f}, Wall{Hex(0x3A3064), 0.1f}, Gold{Hex(0xFFC629), 0.2f, 0.5f},
    Coral{Hex(0xF2413B), 0.1f, 0.15f}, Neon{Hex(0x2BE0D0), 0, 2.2f}, Lamp{Hex(0xFFF0D0), 0, 3};

// A box by its middle: everything in the hall is as wide to the left as to the right.
void AddWalls(MeshBuilder& mesh) {
    mesh.SetPaint({Hex(0x4C4076), 0.35f});
    mesh.Quad({-14, 0, 8}, {14, 0, 8}, {14, 0, -8}, {-14, 0, -8});
    mesh.SetPaint(Dark);
    for (int i = -7; i <= 7; ++i) mesh.Box({static_cast<float>(i) * 1.8f, 0.002f, 0}, {0.02f, 0.004f, 8});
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
    // A bolt of two pieces.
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

MeshRef MakeRoom() {
    MeshBuilder mesh;
    AddWalls(mesh);
    for (const float side : {-1.0f, 1.0f}) {
        AddBanner(mesh, side * 7.1f);
        AddShelves(mesh, side);
    }
    return mesh.Build();
}

MeshRef MakeStage() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0x554694), 0.5f});
    mesh.Lathe({0, 0, 0}, {0, 1, 0}, {{0, 2.75f}, {0.14f, 2.7f}, {0.16f, 2.6f}, {0.16f, 0.01f}}, 48);
    mesh.SetPaint({Hex(0xFFB040), 0, 2.4f});
    mesh.Lathe({0, 0.06f, 0}, {0, 1, 0}, {{0, 2.76f}, {0.02f, 2.77f}, {0.04f, 2.76f}}, 48);
    return mesh.Build();
}

// Dunes, mesas and the sun beyond the window.
MeshRef MakeView() {
    MeshBuilder mesh;
    mesh.SetPaint({Hex(0x6A3F72)});
    mesh.Box({0, -1.6f, 40}, {70, 2, 26});
    const float hills[][3] = {{-17, 5.2f, 4}, {-9, 3.6f, 3.2f}, {-3.5f, 2.2f, 2.4f}, {6.5f, 2.8f, 3}, {12.5f, 5.6f, 3.6f}, {20, 4, 5}};
    for (const auto& [x, high, wide] : hills)
        for (int band = 0; band < 3; ++band) { // darker towards the ground
            constexpr std::uint32_t colours[] = {0x6E3C6C, 0x8A4A6E, 0xA85C6C};
            const float low = high * static_cast<float>(band) / 3, width = wide * (1.1f - static_cast<float>(band) * 0.13f);
            mesh.SetPaint({Hex(colours[band]), 0});
            mesh.Loft({{{x, low, 50}, width, 2, 3}, {{x, low + high / 3, 50}, width * 0.9f, 1.8f, 3}}, {1, 0, 0}, 9);
        }
    mesh.SetPaint({Hex(0xFFB060), 0, 0.9f});
    mesh.Ball({3.4f, 5.4f, 60}, {4.6f, 4.6f, 0.1f}, 40);
    return mesh.Build();
}

MeshRef MakeSky() {
    MeshBuilder mesh;
    mesh.Ball({0, 0, 0}, Vec3(800), 24);
    return mesh.Build("sky");
}

Part& AddMesh(Part& parent, const std::string& name, MeshRef (*make)(), bool hasShadow) {
    return parent.Child(name).Add<MeshRenderer>([make, hasShadow](MeshRenderer& renderer) {
        renderer.SetMesh(make());
        renderer.m_hasShadow = hasShadow;
    });
}

} // namespace

Part& AddHall(Part& parent) {
    Part& hall = parent.Child("Hall");
    Part& view = AddMesh(hall, "View", MakeView, false);
    AddMesh(view, "Sky", MakeSky, false);
    AddMesh(hall, "Room", MakeRoom, true);
    AddMesh(hall, "Stage", MakeStage, true);
    return hall;
}
