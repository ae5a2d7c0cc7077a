/*
 * Builds ramps from the corner points of a RampShape. AddRampBody gives a part its solid mesh and,
 * as a child, a trigger box that lies over the slope. MakeMovableRamp shapes a ramp on level
 * ground and adds both that body and a drawn mesh; they come from the same shape, so what is seen
 * fits what is hit.
 */
#include "Ramps.h"

#include "TrackRamp.h"
#include "engine/graphics/Mesh.h"
#include "engine/physics/Collider.h"
#include "game/looks/MeshPart.h"
#include "game/tracks/TrackLine.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {

constexpr float TriggerHeight = 4;
const TrackRampData Movable{.length = 10, .height = 1.5f, .width = 5.5f, .shoulder = 2.5f};

// Takes three points for each triangle; one or two left over at the end are ignored.
MeshRef Surface(const std::vector<Vec3>& triangles) {
    MeshBuilder mesh;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        mesh.Triangle(triangles[i], triangles[i + 1], triangles[i + 2]);
    return mesh.Build();
}

// Steel plates with striped edges, on a heap of earth.
MeshRef MovableLook(const RampShape& shape) {
    const auto& [foot, top, edge, behind] = shape;
    const float half = Movable.width / 2;
    // The plates start at ground level, 2.75 to either side of the middle: half of the width of
    // 5.5.
    const Vec3 start[] = {{-half, 0, 0}, {half, 0, 0}};
    const Paint earth{Hex(0x8A6450)}, plate{Hex(0x4A4660)}, bright{Hex(0xFFC629)}, dark{Hex(0x242030)},
        arrow{Hex(0x2BE8DC), 0, 1};
    MeshBuilder mesh;
    mesh.SetPaint(earth);
    mesh.Triangle(foot[0], top[0], start[0]);
    mesh.Triangle(foot[1], start[1], top[1]);
    mesh.Triangle(foot[0], behind[0], top[0]);
    mesh.Triangle(foot[1], top[1], behind[1]);
    mesh.Quad(top[0], behind[0], behind[1], top[1]);
    constexpr int Plates = 8;
    // A point on the slope: `along` runs from 0 at the start to 1 at the top, `across` from 0 at
    // the first side to 1 at the other. `lift` raises it straight up, so that layers don't share a
    // plane and flicker.
    const auto at = [&](float along, float across, float lift) {
        return Lerp(Lerp(start[0], shape.top[0], along), Lerp(start[1], shape.top[1], along), across) +
               Vec3(0, lift, 0);
    };
    const auto strip = [&](const Paint& paint, float from, float to, float left, float right, float lift) {
        mesh.SetPaint(paint);
        mesh.Quad(at(from, left, lift), at(to, left, lift), at(to, right, lift), at(from, right, lift));
    };
    for (int i = 0; i < Plates; ++i) {
        const float from = static_cast<float>(i) / Plates, to = static_cast<float>(i + 1) / Plates;
        strip(plate, from, to, 0, 1, 0.01f);
        // The stripes lie at 0.03, above the plates at 0.01. Each is 7% of the width, and its
        // colour changes with every plate: dark on even ones, bright on odd ones.
        strip(i % 2 ? bright : dark, from, to, 0, 0.07f, 0.03f);
        strip(i % 2 ? bright : dark, from, to, 0.93f, 1, 0.03f);
    }
    mesh.SetPaint(arrow);
    // Two arrows up the slope, one from 0.2 to its tip at 0.4, the other from 0.5 to 0.7. Each is
    // two quads that mirror each other about the middle, 0.5.
    for (const float from : {0.2f, 0.5f}) {
        const Vec3 tip = at(from + 0.2f, 0.5f, 0.03f), inner = at(from + 0.08f, 0.5f, 0.03f);
        mesh.Quad(at(from, 0.25f, 0.03f), at(from + 0.12f, 0.25f, 0.03f), tip, inner);
        mesh.Quad(inner, tip, at(from + 0.12f, 0.75f, 0.03f), at(from, 0.75f, 0.03f));
    }
    return mesh.Build("matt"); // a glossy slope, seen along its length, would shine all over
}

} // namespace

// A mesh, not a convex block: rays return rounded normals along a block's edges, which throw up a fast wheel.
void AddRampBody(Part& part, const RampShape& shape, const TrackRampData& ramp) {
    const auto& [foot, top, edge, behind] = shape;
    part.Add<TrackRamp>();
    // Ten triangles, two each for the slope, the strip from top to edge, both sides and the back.
    // The underside stays open.
    part.Add<MeshCollider>(
        [mesh = Surface({foot[0],   top[0],    foot[1], foot[1], top[0],    top[1],    top[0], edge[0],
                         top[1],    top[1],    edge[0], edge[1], foot[0],   behind[0], top[0], behind[0],
                         edge[0],   top[0],    foot[1], top[1],  behind[1], behind[1], top[1], edge[1],
                         behind[0], behind[1], edge[0], edge[0], behind[1], edge[1]})](MeshCollider& collider) {
            collider.m_layer = collider.m_material.tag = "Ramp";
            collider.m_mesh = mesh;
        });
    Part& trigger = part.Child("Trigger");
    const Vec3 low = (foot[0] + foot[1]) * 0.5f, high = (top[0] + top[1]) * 0.5f;
    // Turned to lie along the slope, with its centre half the box's height above the slope's
    // middle. Between a foot at 0 and a top at 1.5 that is 0.75 + 2 = 2.75.
    trigger.pose = {(low + high) * 0.5f + Vec3(0, TriggerHeight / 2, 0), LookRotation(high - low)};
    trigger.Add<BoxCollider>([size = Vec3(ramp.width, TriggerHeight, ramp.length)](BoxCollider& box) {
        box.m_layer = "Ramp";
        box.m_isTrigger = true;
        box.m_size = size;
    });
}

Part MakeMovableRamp() {
    // Level ground: the way along becomes z, the way to the right x, and y stays 0.
    const RampShape shape([](float along, float right) { return Vec3(right, 0, along); }, Movable);
    Part part("Ramp");
    AddRampBody(part, shape, Movable);
    AddMesh(part, "Model", MovableLook(shape));
    return part;
}
