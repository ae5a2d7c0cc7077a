#include "StoryPicture.h"

#include "engine/graphics/Mesh.h"
#include "game/looks/MeshPart.h"
#include "game/looks/Studio.h"
#include "game/looks/SuperstarPortrait.h"
#include "game/shell/GameManager.h"

#include <cmath>
#include <map>

using namespace engine;

namespace {

const Vec3 Up(0, 1, 0);

// A loudspeaker on a pole, with a lamp in its throat, turned toward the viewer.
void BuildHorn(MeshBuilder& mesh) {
    const Vec3 ahead = Normalise(Vec3(-0.9f, 0.12f, -0.8f)), throat(0.2f, 1.66f, 0.2f);
    mesh.SetPaint({Hex(0x5A4636), 0.2f});
    mesh.Limb({0.1f, 0, 0.35f}, {0.1f, 1.7f, 0.35f}, 0.05f, 0.045f);
    mesh.SetPaint({Hex(0x40344E), 0.3f});
    mesh.Box(throat + Vec3(0, 0, 0.12f), {0.14f, 0.16f, 0.14f}, 0.03f);
    mesh.SetPaint({Hex(0xC8603A), 0.3f});
    mesh.Lathe(throat, ahead,
               {{0, 0.09f},
                {0.18f, 0.12f},
                {0.36f, 0.2f},
                {0.5f, 0.33f},
                {0.56f, 0.43f}, // and back inside
                {0.55f, 0.4f},
                {0.44f, 0.26f},
                {0.32f, 0.13f},
                {0.3f, 0.01f}},
               28);
    mesh.SetPaint({Hex(0xFFC629), 0.4f});
    mesh.Lathe(throat, ahead, {{0.54f, 0.43f}, {0.58f, 0.45f}, {0.6f, 0.42f}}, 28);
    mesh.SetPaint({Hex(0xFFE08A), 0.3f, 0.9f});
    mesh.Ball(throat + ahead * 0.36f, {0.07f, 0.07f, 0.07f});
    mesh.SetPaint({Hex(0x1A1228)});
    mesh.Tube({throat + Vec3(0.1f, -0.05f, 0.2f), throat + Vec3(0.34f, -0.3f, 0.2f), throat + Vec3(0.3f, -0.8f, 0.1f),
               throat + Vec3(0.62f, -1.3f, 0.2f)},
              0.022f);
}

// A rule book with all rules but one crossed out.
void BuildRuleBook(MeshBuilder& mesh) {
    mesh.Place({0, 1.3f, 0}, FromEuler({-52, 0, 0}));
    mesh.SetPaint({Hex(0x8A2A3C), 0.25f});
    mesh.Box({0, -0.05f, 0}, {0.62f, 0.03f, 0.42f}, 0.02f);
    for (const float side : {-1.0f, 1.0f}) {
        mesh.SetPaint({Hex(0xFFF1DC)});
        mesh.Box({side * 0.3f, 0.01f, 0}, {0.28f, 0.05f, 0.38f}, 0.03f);
        for (int line = 0; line < 7; ++line) {
            const bool isKept = side > 0 && line == 6;
            const float z = 0.28f - static_cast<float>(line) * 0.09f;
            mesh.SetPaint({isKept ? Hex(0x1E9A46) : Hex(0x3A2F55)});
            mesh.Box({side * 0.3f, 0.063f, z}, {0.2f, 0.004f, 0.012f});
            if (isKept) continue;
            mesh.SetPaint({Hex(0xF2413B)});
            mesh.Beam({side * 0.3f - 0.22f, 0.07f, z - 0.02f}, {side * 0.3f + 0.22f, 0.07f, z + 0.02f}, 0.006f);
        }
    }
    mesh.SetPaint({Hex(0xFFC629), 0.6f});
    mesh.Limb({0.72f, 0.05f, -0.3f}, {0.62f, 0.09f, 0.3f}, 0.016f, 0.022f);
}

// A steaming cup.
void BuildTea(MeshBuilder& mesh) {
    const Vec3 foot(0, 1.1f, 0);
    mesh.SetPaint({Hex(0xFFF1DC), 0.5f});
    mesh.Lathe(foot, Up, {{0, 0.02f}, {0.02f, 0.42f}, {0.05f, 0.5f}, {0.03f, 0.3f}}, 30);
    mesh.SetPaint({Hex(0x2BB8C8), 0.6f});
    mesh.Lathe(foot + Up * 0.05f, Up,
               {{0, 0.16f}, {0.06f, 0.24f}, {0.3f, 0.31f}, {0.36f, 0.33f}, {0.36f, 0.3f}, {0.3f, 0.28f}}, 30);
    mesh.SetPaint({Hex(0x9A4A1E), 0.7f});
    mesh.Lathe(foot + Up * 0.36f, Up, {{0, 0.29f}, {0.005f, 0.01f}}, 30);
    mesh.SetPaint({Hex(0x2BB8C8), 0.6f});
    mesh.Tube({foot + Vec3(0.3f, 0.34f, 0), foot + Vec3(0.48f, 0.34f, 0), foot + Vec3(0.5f, 0.2f, 0),
               foot + Vec3(0.28f, 0.14f, 0)},
              0.03f);
    mesh.SetPaint({Hex(0xFFFFFF), 0, 0.4f});
    for (int wisp = -1; wisp <= 1; ++wisp) {
        std::vector<Vec3> path;
        for (int i = 0; i < 7; ++i)
            path.push_back(foot + Vec3(static_cast<float>(wisp) * 0.13f +
                                           0.04f * std::sin(static_cast<float>(i) * 1.2f + static_cast<float>(wisp)),
                                       0.48f + static_cast<float>(i) * 0.07f, 0));
        mesh.Tube(path, 0.012f);
    }
}

PictureRef TakeThing(void (*build)(MeshBuilder&), float height, float fieldOfView) {
    MeshBuilder mesh;
    build(mesh);
    Part studio("Studio");
    AddMesh(studio, "Thing", mesh.Build());
    return TakePicture({.distance = 5,
                        .height = height + 0.5f,
                        .aimHeight = height,
                        .degrees = 180,
                        .fieldOfView = fieldOfView,
                        .pixelsWide = 512,
                        .pixelsHigh = 768},
                       std::move(studio));
}

} // namespace

PictureRef StoryPictureOf(const std::string& name) {
    if (GameManager::charItemCodeToBikeTypeMapping.contains(name)) return CardPictureOf(name);
    static std::map<std::string, PictureRef> things;
    PictureRef& picture = things[name];
    const auto take = [&picture](void (*build)(MeshBuilder&), float height, float fieldOfView) {
        picture = DrawSoon([=] { return TakeThing(build, height, fieldOfView); });
    };
    if (!picture && name == "HORN") take(&BuildHorn, 1.5f, 22);
    if (!picture && name == "RULE_BOOK") take(&BuildRuleBook, 1.3f, 24);
    if (!picture && name == "TEA") take(&BuildTea, 1.4f, 20);
    return picture;
}
