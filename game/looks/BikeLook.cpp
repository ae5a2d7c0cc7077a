#include "BikeLook.h"

#include "BikeMesh.h"
#include "LookFile.h"
#include "engine/graphics/Renderers.h"

#include <cmath>
#include <map>

using namespace engine;

namespace {

constexpr float FarDistance = 22, FarDetail = 0.45f;

struct Meshes {
    MeshRef near, far;
};

const Meshes& MeshesOf(PLAYER_BIKE_TYPE type) {
    static std::map<PLAYER_BIKE_TYPE, Meshes> made;
    Meshes& meshes = made[type];
    if (!meshes.near) meshes = {BikeMesh::Make(FindBikeLook(type), 1), BikeMesh::Make(FindBikeLook(type), FarDetail)};
    return meshes;
}

// Poses are in the bike's space; the piece gets its own relative to the parent.
Part& AddPiece(Part& parent, const char* name, const Pose& parentRest, const Pose& rest) {
    Part& piece = parent.Child(name);
    piece.pose = RelativeTo(parentRest, rest);
    return piece;
}

} // namespace

const BikeLook& FindBikeLook(PLAYER_BIKE_TYPE type) {
    static const auto looks = ReadLooks<BikeLook>("bikes");
    static const auto byType = [] { // each rider asks in each frame
        std::map<int, const BikeLook*> found;
        for (const auto& [name, number] : NamesOf<PLAYER_BIKE_TYPE>()) found[number] = looks.Find(name);
        return found;
    }();
    const auto look = byType.find(static_cast<int>(type));
    return look != byType.end() && look->second ? *look->second : *looks.Find("eDEFAULT");
}

Part& AddBike(Part& parent, PLAYER_BIKE_TYPE type) {
    const PLAYER_BIKE_CLASS kind = FindBikeLook(type).kind;
    const auto rest = [&](int part) { return BikeMesh::RestOf(kind, part); };
    Part& model = parent.Child("BikeModel");
    model.Child("Body");
    Part& axel = AddPiece(model, "HandleAxel", {}, rest(BikeMesh::Handle));
    Part& handle = axel.Child("Handle");
    Part& front = AddPiece(handle, "FrontAxel", rest(BikeMesh::Handle), rest(BikeMesh::FrontAxel));
    front.Child("FrontWheel");
    AddPiece(model, "RearAxel", {}, rest(BikeMesh::RearAxel)).Child("RearWheel");
    model.Add<FigureRenderer>([type](FigureRenderer& figure) {
        const Meshes& meshes = MeshesOf(type);
        figure.SetMesh(meshes.near, meshes.far, FarDistance);
        for (const char* name : BikeMesh::PartNames) figure.m_bones.emplace_back(&FindNamed(figure.GetObject(), name));
    });
    return model;
}

void ShowState(Object& bikeModel, PLAYER_BIKE_TYPE type, BikeState state) {
    static std::map<std::pair<PLAYER_BIKE_TYPE, BikeState>, MeshRef> made;
    MeshRef& mesh = made[{type, state}];
    if (!mesh) mesh = state == BikeState{} ? MeshesOf(type).near : BikeMesh::Make(FindBikeLook(type), 1, state);
    auto& figure = *bikeModel.Get<FigureRenderer>();
    if (figure.m_near != mesh) figure.SetMesh(mesh, MeshesOf(type).far, FarDistance);
}

VehicleVisualObjects FindBikeParts(const Object& bikeModel) {
    const auto find = [&](const char* path) { return Ref<Object>(bikeModel.Find(path)); };
    return {.m_body = find("Body"),
            .m_handle = find("HandleAxel/Handle"),
            .m_handleAxel = find("HandleAxel"),
            .m_frontWheel = find("HandleAxel/Handle/FrontAxel/FrontWheel"),
            .m_rearWheel = find("RearAxel/RearWheel"),
            .m_frontAxel = find("HandleAxel/Handle/FrontAxel"),
            .m_rearAxel = find("RearAxel")};
}

Part& AddGroundShade(Part& parent, Vec2 halfSize) {
    static const MeshRef patch = [] {
        constexpr int Rings = 4, Corners = 16;
        MeshBuilder mesh;
        mesh.AddNet(
            Rings, Corners + 1,
            [](int row, int column) {
                const float radius = 1 - static_cast<float>(row) / (Rings - 1),
                            angle = FullTurn * static_cast<float>(column) / Corners;
                return Vec3(std::cos(angle) * radius, 0, std::sin(angle) * radius);
            },
            [](int row, int) {
                const float part = static_cast<float>(row) / (Rings - 1);
                return Paint{{}, 0, 0.6f * part * part * (3 - 2 * part)};
            },
            false);
        return mesh.Build("shade");
    }();
    Part& part = parent.Child("GroundShade");
    part.pose.position.y = 0.03f;
    part.pose.scale = {halfSize.x, 1, halfSize.y};
    part.Add<MeshRenderer>([](MeshRenderer& renderer) {
        renderer.SetMesh(patch);
        renderer.m_hasShadow = false;
    });
    return part;
}
