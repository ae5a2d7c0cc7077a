/*
 * Assembles the templates of obstacles and registers them, with the ramp, under the paths that
 * ObstaclePath gives. A type's hundred selects one of three builds: a thing that flies off whole,
 * a model with hidden pieces, or a solid box. Each build makes a tree of parts with its collider,
 * model and Obstacle component. Callbacks tie the parts together by looking up children by name,
 * so a renamed child must be renamed in its lookup too.
 */
#include "ObstacleTemplates.h"

#include "LoosePart.h"
#include "ObstacleBreakableStatic.h"
#include "ObstacleFlyAway.h"
#include "ObstacleNonBreakableStatic.h"
#include "Ramps.h"
#include "engine/audio/SoundEmitter.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Collider.h"
#include "game/audio/CommonAudioEvents.h"
#include "game/looks/PropLook.h"

#include <glm/common.hpp>

#include <algorithm>
#include <array>

using namespace engine;

namespace {

// Indexed by OBSTACLE_TYPE, so the order must be that of the enum. BS_CRATE is 208, and 208 / 100
// - 1 = 1 picks the second folder.
constexpr std::array Folders{"FlyAwayObstacles", "BreakableStaticObstacles", "BreakableDynamicObstacles",
                             "NonBreakableStaticObstacles", "NonBreakableDynamicObstacles"};
constexpr float BikeHeight = 2; // what is above it is never hit
constexpr float LeastTrigger = 0.8f;

// The division drops the remainder: 403 / 100 - 1 = 3, eNONBREAKABLE_STATIC. For eNONE it gives
// -1, which is no group, so callers have to sort that out.
OBSTACLE_TYPE KindOf(OBSTACLE_TYPE_OBJECT type) { return static_cast<OBSTACLE_TYPE>(static_cast<int>(type) / 100 - 1); }

// The part of an object that bikes can touch.
struct Reach {
    // Starts inside out, so that the first vertex sets both corners. The mesh needs at least one
    // vertex below BikeHeight, or the box stays inverted.
    Vec3 low{1e9f}, high{-1e9f};
    explicit Reach(const Mesh& mesh) {
        // Vertices at heights 0, 1.5 and 5 give a box from 0 to 1.5.
        for (const Mesh::Vertex& vertex : mesh.vertices)
            if (vertex.position.y < BikeHeight)
                low = glm::min(low, vertex.position), high = glm::max(high, vertex.position);
    }
};

// None for barrels, tables and ladders: VehicleObstacleCollision plays theirs.
std::string SoundOf(const std::string& name) {
    const CommonAudioEvents events;
    const auto isOne = [&name](std::initializer_list<const char*> parts) {
        return std::ranges::any_of(parts, [&](const char* part) { return name.find(part) != std::string::npos; });
    };
    // Looks for the words anywhere in the name, and the first list that matches decides:
    // FLY_TRASH_CAN contains CAN and sounds like a traffic cone.
    if (isOne({"FENCE", "STEEL", "SIGN", "METER", "BICYCLE", "RAIL", "DUMPSTER", "MONITOR"}))
        return events.CollisionFence;
    if (isOne({"CONE", "PLASTIC", "TIRES", "BIN", "CAN"})) return events.ObstacleTraficCone;
    // A burning barrel ends in FIRE and so gets the wooden sound, as do names that match nothing,
    // such as BS_CRATE.
    return isOne({"BS_BARREL", "BS_TABLE", "BS_LADDER"}) && !name.ends_with("FIRE") ? "" : events.ObstacleWoodenBarrel;
}

void AddSound(Part& part, const std::string& event) {
    if (event.empty()) return;
    part.Add<SoundEmitter>([event](SoundEmitter& emitter) { emitter.m_event = event; });
}

void AddBox(Part& part, const char* layer, Vec3 centre, Vec3 size, bool isTrigger = false) {
    // Everything is captured by value, so the callback doesn't depend on variables of the caller.
    part.Add<BoxCollider>([=](BoxCollider& box) {
        box.m_layer = layer;
        box.m_isTrigger = isTrigger;
        box.m_centre = centre;
        box.m_size = size;
    });
}

void AddLoose(Part& part, Vec3 centre, Vec3 size) {
    part.Add<LoosePart>([=](LoosePart& loose) { loose.m_centre = centre, loose.m_size = size; });
}

// Bikes ride through what gives way.
void AddTouch(Part& part, const Mesh& mesh) {
    const Reach reach(mesh);
    // Each edge is widened on its own: a sign 0.1 thick gets a trigger 0.8 deep around the same
    // centre.
    AddBox(part, "ObstacleFlyDestroy", (reach.low + reach.high) * 0.5f,
           glm::max(reach.high - reach.low, Vec3(LeastTrigger)), true);
}

template <class T>
void AddObstacle(Part& part, OBSTACLE_TYPE_OBJECT type, std::function<void(T&)> bind = {}) {
    // Fills what all obstacles share, then lets bind set what only this class has.
    part.Add<T>([=](T& obstacle) {
        obstacle.m_obstacleGroupType = KindOf(type);
        obstacle.m_obstacleObjectType = type;
        obstacle.hitObstacleEventEmitter = obstacle.GetObject().template Get<SoundEmitter>();
        if (bind) bind(obstacle);
    });
}

void MakeFlyAway(Part& part, const std::string& name, OBSTACLE_TYPE_OBJECT type) {
    const MeshRef mesh = PropMesh(name);
    AddTouch(part, *mesh);
    AddSound(part, SoundOf(name));
    // Only this child flies off and is hidden. The trigger and the obstacle component stay on the
    // root, which keeps its place.
    Part& thing = part.Child("Thing");
    // Takes the full bounds of the mesh, not just the reach of bikes, because the thing flies as a
    // whole.
    AddLoose(thing, (mesh->low + mesh->high) * 0.5f, mesh->high - mesh->low);
    AddProp(thing, name);
    AddObstacle<ObstacleFlyAway>(part, type, [](ObstacleFlyAway& obstacle) {
        obstacle.m_thing = &FindNamed<LoosePart>(obstacle.GetObject(), "Thing");
    });
}

void MakeBreakable(Part& part, const std::string& name, OBSTACLE_TYPE_OBJECT type) {
    const MeshRef mesh = PropMesh(name);
    AddTouch(part, *mesh);
    AddSound(part, SoundOf(name));
    AddProp(part, name);
    const PropPieces broken = BreakProp(*mesh);
    Part& pieces = part.Child("Pieces");
    // Matches the state that ShowBroken(false) leaves: the model is seen and the pieces are not.
    pieces.isActive = false;
    pieces.Add<FigureRenderer>([shape = broken.mesh](FigureRenderer& figure) {
        figure.SetMesh(shape);
        const Object& parent = figure.GetObject();
        // One mesh draws all pieces, with each child as a bone in the order of broken.pieces.
        // Another child in here would become a bone too, and ForPieces expects a LoosePart on
        // each.
        for (std::size_t i = 0; i < parent.GetChildCount(); ++i) figure.m_bones.push_back(&parent.GetChild(i));
    });
    for (const PropPieces::Piece& piece : broken.pieces) {
        Part& bone = pieces.Child("Piece");
        bone.pose.position = piece.centre;
        // The bone already stands at the piece's centre, so the offset is zero.
        AddLoose(bone, Vec3(0), piece.size);
    }
    AddObstacle<ObstacleBreakableStatic>(part, type, [](ObstacleBreakableStatic& obstacle) {
        obstacle.m_visualSingleObject = &FindNamed(obstacle.GetObject(), "Model");
        obstacle.m_fragments = &FindNamed(obstacle.GetObject(), "Pieces");
    });
}

void MakeFirm(Part& part, const std::string& name, OBSTACLE_TYPE_OBJECT type) {
    const Reach reach(*PropMesh(name));
    // A solid box, not a trigger. It keeps the exact size of the reach, without LeastTrigger.
    AddBox(part, "ObstacleStatic", (reach.low + reach.high) * 0.5f, reach.high - reach.low);
    AddProp(part, name);
    AddObstacle<ObstacleNonBreakableStatic>(part, type);
}

Part MakeObstacle(const std::string& name, OBSTACLE_TYPE_OBJECT type) {
    Part part(name);
    switch (KindOf(type)) {
    case OBSTACLE_TYPE::eFLYAWAY: MakeFlyAway(part, name, type); break;
    case OBSTACLE_TYPE::eBREAKABLE_STATIC: MakeBreakable(part, name, type); break;
    // Of the groups that DefineObstacles registers, only eNONBREAKABLE_STATIC comes here.
    default: MakeFirm(part, name, type);
    }
    return part;
}

} // namespace

std::string ObstaclePath(const std::string& what) {
    if (IsRamp(what)) return "Prefabs/Obstacles/Ramps/" + what;
    const auto type = FromName<OBSTACLE_TYPE_OBJECT>(what);
    // Has to return before the folder is looked up: the -1 of eNONE would become a huge index, and
    // at() would throw.
    if (!type || *type == OBSTACLE_TYPE_OBJECT::eNONE) return {};
    return std::string("Prefabs/Obstacles/") + Folders.at(static_cast<std::size_t>(KindOf(*type))) + "/" + what;
}

void DefineObstacles() {
    DefineTemplate(ObstaclePath("RAMP"), &MakeMovableRamp);
    for (const auto& [name, number] : NamesOf<OBSTACLE_TYPE_OBJECT>()) {
        const auto type = static_cast<OBSTACLE_TYPE_OBJECT>(number);
        const OBSTACLE_TYPE kind = KindOf(type);
        // The two dynamic groups get no template here, although ObstaclePath does give paths for
        // them.
        if (kind == OBSTACLE_TYPE::eFLYAWAY || kind == OBSTACLE_TYPE::eBREAKABLE_STATIC ||
            kind == OBSTACLE_TYPE::eNONBREAKABLE_STATIC)
            DefineTemplate(ObstaclePath(name), [name = name, type] { return MakeObstacle(name, type); });
    }
}
