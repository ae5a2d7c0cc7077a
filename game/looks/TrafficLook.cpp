#include "TrafficLook.h"

#include "BikeLook.h"
#include "MeshPart.h"
#include "PropLook.h"
#include "engine/graphics/Renderers.h"

#include <cmath>

using namespace engine;

namespace {

const Colour Red = Hex(0xFF2038), Warm = Hex(0xFFD890);
constexpr float BeamLength = 13, BeamWidth = 2.6f;

// Rings that fade outward, seen from behind.
void AddHalo(MeshBuilder& mesh, Vec3 middle, float radius) {
    constexpr int Corners = 12;
    mesh.AddNet(
        3, Corners + 1,
        [&](int row, int column) {
            const float angle = FullTurn * static_cast<float>(column) / Corners;
            return middle + Vec3(std::sin(angle), std::cos(angle), 0) * (radius * static_cast<float>(row) / 2);
        },
        [](int row, int) {
            return Paint{Red, 0, row == 0 ? 1.0f : row == 1 ? 0.3f : 0.0f};
        },
        false);
}

// What the headlights throw on the road.
void AddPool(MeshBuilder& mesh, float front) {
    mesh.AddNet(
        6, 5,
        [&](int row, int column) {
            const float along = static_cast<float>(row) / 5, across = static_cast<float>(column) / 2 - 1;
            return Vec3(across * BeamWidth * (0.4f + along), 0.08f, front + along * BeamLength);
        },
        [](int row, int column) {
            constexpr float Along[] = {0.2f, 0.6f, 0.5f, 0.3f, 0.12f, 0};
            return Paint{Warm, 0, column == 0 || column == 4 ? 0 : Along[row]};
        },
        false);
}

} // namespace

MeshRef AddTrafficModel(Part& vehicle, const std::string& type) {
    const MeshRef mesh = PropMesh(type);
    const Vec3 low = mesh->low, high = mesh->high;
    AddProp(vehicle, type);
    AddGroundShade(vehicle, {high.x * 1.25f, high.z * 1.1f});
    const Vec3 tail(high.x * 0.68f, 0.35f + high.y * 0.22f, low.z - 0.04f);
    MeshBuilder lights, brakes;
    brakes.SetPaint({Red, 0, 3});
    for (const float side : {-1.0f, 1.0f}) {
        AddHalo(lights, tail * Vec3(side, 1, 1), 0.9f);
        brakes.Box(tail * Vec3(side, 1, 1), {0.2f, 0.13f, 0.05f});
    }
    AddPool(lights, high.z);
    AddMesh(vehicle, "NightLights", lights.Build("glow"), false).isActive = false;
    AddMesh(vehicle, "BrakeLights", brakes.Build(), false).isActive = false;
    return mesh;
}

bool IsNight() { return GetMood().stars > 0; }
