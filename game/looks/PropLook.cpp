#include "PropLook.h"

#include "MeshPart.h"
#include "PropShapes.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

#include <cmath>
#include <map>

using namespace engine;

namespace {

constexpr float Rim = 0.1f; // lids and boards are flat

const std::string Kinds[] = {"FLY_", "BS_", "BD_", "NBS_", "NBD_"};

// "BS_BARREL_ON_FIRE" and "NBD_BURNING_CAR" are a barrel and a car.
std::string ShapeOf(std::string name, bool& isBurning) {
    for (const std::string& kind : Kinds)
        if (name.starts_with(kind)) name = name.substr(kind.size());
    isBurning = name.ends_with("_ON_FIRE") || name.starts_with("BURNING_");
    if (name.ends_with("_ON_FIRE")) name.resize(name.size() - 8);
    if (name.starts_with("BURNING_")) name = name.substr(8);
    return name;
}

void AddFire(Part& parent, const Mesh& mesh) {
    const Vec3 size = mesh.high - mesh.low;
    Part& fire = parent.Child("Fire");
    fire.pose.position = {0, mesh.high.y * 0.75f, 0};
    fire.Add<Particles>([size](Particles& particles) {
        const float wide = std::min(size.x, 1.6f);
        particles.m_look = {.start = Hex(0xFFD060, 0.95f),
                            .end = Hex(0xE02808, 0),
                            .lifeLow = 0.35f,
                            .lifeHigh = 0.8f,
                            .speedLow = 1.2f,
                            .speedHigh = 2.6f,
                            .angle = 26,
                            .startSize = wide * 1.3f,
                            .growth = -wide * 0.9f,
                            .rate = 36,
                            .most = 40};
    });
    Part& smoke = parent.Child("Smoke");
    smoke.pose.position = {0, mesh.high.y + 0.6f, 0};
    smoke.Add<Particles>([](Particles& particles) {
        particles.m_look = {.start = Hex(0x3A2F40, 0.35f),
                            .end = Hex(0x5A4A60, 0),
                            .lifeLow = 0.9f,
                            .lifeHigh = 1.8f,
                            .speedLow = 1.5f,
                            .speedHigh = 2.6f,
                            .angle = 14,
                            .startSize = 0.6f,
                            .growth = 1.2f,
                            .rate = 9,
                            .most = 18};
    });
}

} // namespace

MeshRef PropMesh(const std::string& name) {
    static std::map<std::string, MeshRef> made;
    bool isBurning = false;
    const std::string shape = ShapeOf(name, isBurning);
    MeshRef& mesh = made[shape];
    if (mesh) return mesh;
    const auto* build = FindPropShape(shape);
    if (!build) LogOnce("There is no prop called " + name);
    MeshBuilder builder;
    (build ? *build : *FindPropShape("CRATE"))(builder);
    Mesh thing = *builder.Build();
    thing.rim = Rim;
    return mesh = std::make_shared<const Mesh>(std::move(thing));
}

Part& AddProp(Part& parent, const std::string& name) {
    bool isBurning = false;
    ShapeOf(name, isBurning);
    const MeshRef mesh = PropMesh(name);
    Part& model = AddMesh(parent, "Model", mesh);
    if (isBurning) AddFire(model, *mesh);
    return model;
}

Part& AddChest(Part& parent, const Colour& colour) {
    MeshBuilder box, lid;
    BuildChest(box, lid, colour);
    Part& chest = AddMesh(parent, "Chest", box.Build());
    AddMesh(chest, "Lid", lid.Build()).pose.position = ChestHinge;
    return chest;
}
