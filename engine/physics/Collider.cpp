/*
 * Builds the Bullet shapes of colliders and puts them into the world. Enabling a collider makes a
 * ColliderShape, whose constructor calls the collider's Make, which adds one or more pieces placed
 * relative to the body above it, or to its own object if there is none. With a body the shape is
 * listed in the body's Link, which takes it up when it settles; without one the pieces enter the
 * world at once as fixed objects. ClosestPoint works on the same pieces, and for meshes on the
 * triangles.
 */
#include "CollisionMesh.h"
#include "Layers.h"
#include "Physics.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

namespace engine {

namespace {
// In collisions a hull reaches this far beyond its corners; Bullet's default is 0.04.
constexpr float WallMargin = 0.02f;

// An empty name means layer 0, and so does an unknown one, after a line in the log.
int LayerOf(const Collider& collider) {
    if (collider.m_layer.empty()) return 0;
    const int layer = FindLayer(collider.m_layer);
    if (layer < 0) LogOnce("no physics layer is called " + collider.m_layer);
    return std::max(layer, 0);
}

// The result lies on the face, an edge or a corner, whichever is nearest.
Vec3 NearestOnTriangle(Vec3 p, const Vec3 (&t)[3]) {
    const btVector3 point = ToBullet(p);
    const btVector3 corners[] = {ToBullet(t[0]), ToBullet(t[1]), ToBullet(t[2])};
    btVoronoiSimplexSolver solver;
    btSubSimplexClosestResult nearest;
    solver.closestPtPointTriangle(point, corners[0], corners[1], corners[2], nearest);
    return FromBullet(nearest.m_closestPointOnSimplex);
}

// The nearest point of a convex shape; a point inside is its own.
btVector3 NearestOnConvex(const btConvexShape& shape, const btTransform& place, const btVector3& point) {
    // A sphere of radius 0 stands for the point, so the distance between two convex shapes becomes
    // that from the point. No penetration solver is given; without a positive distance the point
    // itself is returned.
    btSphereShape dot(0);
    btVoronoiSimplexSolver simplex;
    btGjkPairDetector detector(&dot, &shape, &simplex, nullptr);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = btTransform(btMatrix3x3::getIdentity(), point);
    input.m_transformB = place;
    btPointCollector nearest;
    detector.getClosestPoints(input, nearest, nullptr);
    return nearest.m_hasResult && nearest.m_distance > 0 ? nearest.m_pointInWorld : point;
}
} // namespace

ColliderShape::ColliderShape(Collider& owner)
    : collider(owner), body(owner.GetBody()), layer(LayerOf(owner)), isTrigger(owner.m_isTrigger),
      id(++Physics::Get().m_shapes) {
    // The root is passed without its scale, because Bullet's transforms hold none; each Make has
    // to work `frame.scale` into the sizes of its shapes.
    const Pose own = owner.GetObject().GetWorldPose();
    const Pose root = body ? body->GetObject().GetWorldPose() : own;
    Pose frame = RelativeTo({root.position, root.rotation}, own);
    owner.Make(*this, frame);
}

ColliderShape::~ColliderShape() { TakeOut(); }

// The piece owns its shape. The pointer set on it leads from a shape back to this collider.
ColliderShape::Piece& ColliderShape::Add(std::unique_ptr<btCollisionShape> shape, const btTransform& place) {
    shape->setUserPointer(this);
    return pieces.emplace_back(Piece{std::move(shape), place});
}

// Expects `objects` to be empty, so that each object has the index of its piece; Follow relies on
// that. Call TakeOut before putting a shape in again.
void ColliderShape::PutIntoWorld(const btTransform& place) {
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        auto& object = objects.emplace_back(std::make_unique<btCollisionObject>());
        object->setCollisionShape(pieces[i].shape.get());
        object->setWorldTransform(place * pieces[i].place);
        object->setUserPointer(this);
        object->setUserIndex(0); // no body
        object->setUserIndex2(static_cast<int>(i));
        object->setFriction(collider.m_material.friction);
        object->setRestitution(collider.m_material.bounce);
        int flags = btCollisionObject::CF_STATIC_OBJECT;
        // A trigger reports overlaps without pushing. For meshes and for pieces with a face, the
        // other flag makes Bullet call the contact callback, where a contact can be adjusted.
        if (isTrigger) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
        else if (mesh || !pieces[i].face.isZero()) flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
        object->setCollisionFlags(flags);
        object->setActivationState(ISLAND_SLEEPING); // or what sleeps on it would be looked at in each step
        Physics::Get().AddFixed(*object, layer);
    }
}

// The objects leave the world before they are destroyed. A second call finds an empty list and
// does nothing.
void ColliderShape::TakeOut() {
    for (const auto& object : objects) Physics::Get().RemoveFixed(*object);
    objects.clear();
}

void ColliderShape::Follow(const btTransform& place) {
    for (std::size_t i = 0; i < objects.size(); ++i) {
        objects[i]->setWorldTransform(place * pieces[i].place);
        // The broadphase box has to follow the object, or overlaps would be sought at its old
        // place.
        Physics::Get().m_world->updateSingleAabb(objects[i].get());
    }
}

Body* Collider::GetBody() const { return GetObject().GetInParents<Body>(); }

// The body is looked up when the shape is made, so moving the object below another body takes
// effect only when the collider is enabled anew.
void Collider::OnEnable() {
    m_shape = std::make_shared<ColliderShape>(*this);
    if (m_shape->body) {
        Body::Link& link = m_shape->body->GetLink();
        link.shapes.push_back(m_shape);
        link.isStale = true;
    } else {
        m_shape->PutIntoWorld(ToBullet(GetObject().GetWorldPose()));
    }
}

// The Link's compound holds bare pointers to this shape's pieces, so Drop must come before the
// reset that may destroy them. The body may be gone already, hence the test.
void Collider::OnDisable() {
    if (const Ref<Body> body = m_shape->body; body) {
        std::erase(body->GetLink().shapes, m_shape);
        body->GetLink().Drop();
    }
    m_shape.reset();
}

// A collider that is off has no shape, so one is built for this call alone and does not enter the
// world. If nothing is found, the point itself comes back.
Vec3 Collider::ClosestPoint(Vec3 point) const {
    const std::shared_ptr<ColliderShape> shape =
        m_shape ? m_shape : std::make_shared<ColliderShape>(const_cast<Collider&>(*this));
    const Pose root = (shape->body ? shape->body->GetObject() : GetObject()).GetWorldPose();
    const btTransform place = ToBullet(root);
    Vec3 nearest = point;
    float best = 1e30f;
    // Squared distances are enough for comparing. A point inside a convex piece is its own
    // candidate at distance 0, which no other can beat.
    const auto take = [&](Vec3 candidate) {
        const Vec3 way = candidate - point;
        if (const float distance = glm::dot(way, way); distance < best) best = distance, nearest = candidate;
    };
    for (const ColliderShape::Piece& piece : shape->pieces) {
        if (piece.shape->isConvex())
            take(FromBullet(NearestOnConvex(static_cast<const btConvexShape&>(*piece.shape), place * piece.place,
                                            ToBullet(point))));
    }
    if (const auto* mesh = dynamic_cast<const MeshCollider*>(this); mesh && mesh->m_mesh) {
        const Pose own = GetObject().GetWorldPose();
        const auto& [vertices, indices] = std::tie(mesh->m_mesh->vertices, mesh->m_mesh->indices);
        // Goes through all triangles, so the cost grows with the mesh. Indices that do not fill a
        // triple are left out: 7 of them make two triangles.
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
            take(NearestOnTriangle(point, {own.ToWorld(vertices[indices[i]].position),
                                           own.ToWorld(vertices[indices[i + 1]].position),
                                           own.ToWorld(vertices[indices[i + 2]].position)}));
    }
    return nearest;
}

// Bullet wants half sizes, and they must not be negative under a mirroring scale: a size of 2, 4,
// 6 at scale 1, -1, 1 gives 1, 2, 3.
void BoxCollider::Make(ColliderShape& shape, const Pose& frame) const {
    shape.Add(std::make_unique<btBoxShape>(ToBullet(glm::abs(m_size * frame.scale) * 0.5f)),
              ToBullet(Pose{frame.ToWorld(m_centre), frame.rotation}));
}

// The length includes both round ends, while Bullet wants only the straight part between them.
// Length 2 and radius 0.5 leave 1; length 0.8 would leave less than nothing, so it becomes 0 and
// the capsule a ball. The scale along the axis serves for the radius too.
void CapsuleCollider::Make(ColliderShape& shape, const Pose& frame) const {
    const float scale = std::abs(frame.scale[m_axis]), radius = m_radius * scale;
    const float core = std::max(m_length * scale - 2 * radius, 0.0f);
    std::unique_ptr<btCollisionShape> capsule;
    if (m_axis == 0) capsule = std::make_unique<btCapsuleShapeX>(radius, core);
    else if (m_axis == 1) capsule = std::make_unique<btCapsuleShape>(radius, core);
    else capsule = std::make_unique<btCapsuleShapeZ>(radius, core);
    shape.Add(std::move(capsule), ToBullet(Pose{frame.ToWorld(m_centre), frame.rotation}));
}

// Asks for the work to start at once on another thread, at scale 1, the only scale for which Make
// below accepts the result.
CollisionMeshRef Prepare(const MeshRef& mesh) {
    return std::make_shared<CollisionMesh>(mesh, Vec3(1), std::launch::async);
}

void MeshCollider::Make(ColliderShape& shape, const Pose& frame) const {
    // The shape is then left without pieces, so the collider touches nothing.
    if (!m_mesh || m_mesh->indices.empty()) return LogOnce("a mesh collider has no mesh: " + GetObject().m_name);
    const bool isPrepared = m_prepared && frame.scale == Vec3(1);
    // At any other scale the mesh is built anew, with the work deferred until its result is
    // needed. Keeping it in the shape also tells PutIntoWorld to ask for the contact callback.
    shape.mesh = isPrepared ? m_prepared : std::make_shared<CollisionMesh>(m_mesh, frame.scale, std::launch::deferred);
    shape.Add(shape.mesh->MakeShape(), ToBullet(Pose{frame.position, frame.rotation}));
}

// Each block becomes a convex hull of its own, with two planes kept beside it. The corners are
// scaled here, since the piece's transform cannot do it.
void WallCollider::Make(ColliderShape& shape, const Pose& frame) const {
    const Pose own = GetObject().GetWorldPose();
    for (const Block& block : m_blocks) {
        auto hull = std::make_unique<btConvexHullShape>();
        for (const Vec3 corner : block.corners) hull->addPoint(ToBullet(corner * frame.scale), false);
        // Needed once at the end, because the points were added without updating the box.
        hull->recalcLocalAabb();
        hull->setMargin(WallMargin);
        // Packs a plane as its normal and the distance along it from the origin: a normal of (0,
        // 0, 1) through (0, 0, 3) becomes (0, 0, 1, 3).
        const auto inWorld = [&own](const Plane& plane) {
            const Vec3 normal = own.rotation * plane.normal;
            return btVector4(normal.x, normal.y, normal.z, glm::dot(normal, own.ToWorld(plane.ClosestPoint(Vec3(0)))));
        };
        ColliderShape::Piece& piece = shape.Add(std::move(hull), ToBullet(Pose{frame.position, frame.rotation}));
        // A face that is not zero is what PutIntoWorld looks for, so it must be set before the
        // shape enters the world.
        piece.face = inWorld(block.face);
        piece.back = inWorld(block.back);
    }
}

} // namespace engine
