#include "Layers.h"
#include "Physics.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>
#include <LinearMath/btAabbUtil2.h>

#include <cmath>

namespace engine {

namespace {
constexpr float WallMargin = 0.02f;

int LayerOf(const Collider& collider) {
    if (collider.m_layer.empty()) return 0;
    const int layer = FindLayer(collider.m_layer);
    if (layer < 0) LogOnce("no physics layer is called " + collider.m_layer);
    return std::max(layer, 0);
}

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

// Wheels and bikes look for the few triangles below them several times a step: each square of the map knows its own.
// They are the same as the library's tree would find, in the same order.
class RoadShape : public btBvhTriangleMeshShape {
public:
    explicit RoadShape(btTriangleMesh& mesh)
        : btBvhTriangleMeshShape(&mesh, true), m_tree(*getOptimizedBvh()), m_leaves(m_tree.getQuantizedNodeArray()) {
        int stride = 0, indexStride = 0, corners = 0, triangles = 0;
        PHY_ScalarType type{}, indexType{};
        const unsigned char *vertices = nullptr, *indices = nullptr;
        mesh.getLockedReadOnlyVertexIndexBase(&vertices, corners, type, stride, &indices, indexStride, triangles,
                                              indexType);
        m_corners = reinterpret_cast<const btVector3*>(vertices);
        m_columns = ColumnOf(m_localAabbMax) + 1;
        m_squares.resize(static_cast<std::size_t>(m_columns * (RowOf(m_localAabbMax) + 1)));
        const btVector3 around(Beyond, 0, Beyond);
        for (int i = 0; i < m_leaves.size(); ++i) {
            if (!m_leaves[i].isLeafNode()) continue;
            const btVector3 low = m_tree.unQuantize(m_leaves[i].m_quantizedAabbMin) - around,
                            high = m_tree.unQuantize(m_leaves[i].m_quantizedAabbMax) + around;
            for (int row = RowOf(low); row <= RowOf(high); ++row)
                for (int column = ColumnOf(low); column <= ColumnOf(high); ++column)
                    m_squares[static_cast<std::size_t>(row * m_columns + column)].push_back(i);
        }
    }

    void processAllTriangles(btTriangleCallback* callback, const btVector3& low, const btVector3& high) const override {
        const btVector3 size = high - low, middle = (low + high) * 0.5f;
        if (size.x() > 2 * Reach || size.z() > 2 * Reach)
            return btBvhTriangleMeshShape::processAllTriangles(callback, low, high);
        unsigned short from[3], to[3];
        m_tree.quantizeWithClamp(from, low, 0);
        m_tree.quantizeWithClamp(to, high, 1);
        for (const int i : m_squares[static_cast<std::size_t>(RowOf(middle) * m_columns + ColumnOf(middle))]) {
            const btQuantizedBvhNode& leaf = m_leaves[i];
            if (!testQuantizedAabbAgainstQuantizedAabb(from, to, leaf.m_quantizedAabbMin, leaf.m_quantizedAabbMax))
                continue;
            const btVector3* corners = m_corners + 3 * leaf.getTriangleIndex();
            btVector3 triangle[] = {corners[0], corners[1], corners[2]};
            callback->processTriangle(triangle, 0, leaf.getTriangleIndex());
        }
    }

private:
    // Metres: how far a box may lead out of its middle's square, and that with the tree's rounding.
    static constexpr float Square = 2, Reach = 1.2f, Beyond = 1.35f;
    int ColumnOf(const btVector3& place) const { return Count(place.x(), m_localAabbMin.x(), m_localAabbMax.x()); }
    int RowOf(const btVector3& place) const { return Count(place.z(), m_localAabbMin.z(), m_localAabbMax.z()); }
    static int Count(float place, float low, float high) {
        return static_cast<int>((std::clamp(place, low, high) - low) / Square);
    }

    btOptimizedBvh& m_tree;
    const QuantizedNodeArray& m_leaves; // and the nodes above them
    const btVector3* m_corners;         // three for each triangle
    int m_columns = 0;
    std::vector<std::vector<int>> m_squares;
};
} // namespace

ColliderShape::ColliderShape(Collider& owner)
    : collider(owner), body(owner.GetBody()), layer(LayerOf(owner)), isTrigger(owner.m_isTrigger),
      id(++Physics::Get().m_shapes) {
    const Pose own = owner.GetObject().GetWorldPose();
    const Pose root = body ? body->GetObject().GetWorldPose() : own;
    Pose frame = RelativeTo({root.position, root.rotation}, own);
    owner.Make(*this, frame);
}

ColliderShape::~ColliderShape() { TakeOut(); }

ColliderShape::Piece& ColliderShape::Add(std::unique_ptr<btCollisionShape> shape, const btTransform& place) {
    shape->setUserPointer(this);
    return pieces.emplace_back(Piece{std::move(shape), place});
}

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
        if (isTrigger) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
        else if (edges || !pieces[i].face.isZero()) flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
        object->setCollisionFlags(flags);
        object->setActivationState(ISLAND_SLEEPING); // or what sleeps on it would be looked at in each step
        Physics::Get().AddFixed(*object, layer);
    }
}

void ColliderShape::TakeOut() {
    for (const auto& object : objects) Physics::Get().RemoveFixed(*object);
    objects.clear();
}

void ColliderShape::Follow(const btTransform& place) {
    for (std::size_t i = 0; i < objects.size(); ++i) {
        objects[i]->setWorldTransform(place * pieces[i].place);
        Physics::Get().m_world->updateSingleAabb(objects[i].get());
    }
}

Body* Collider::GetBody() const { return GetObject().GetInParents<Body>(); }
int Collider::GetLayer() const { return m_shape ? m_shape->layer : LayerOf(*this); }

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

void Collider::OnDisable() {
    if (const Ref<Body> body = m_shape->body; body) {
        std::erase(body->GetLink().shapes, m_shape);
        body->GetLink().Drop();
    }
    m_shape.reset();
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
    const std::shared_ptr<ColliderShape> shape =
        m_shape ? m_shape : std::make_shared<ColliderShape>(const_cast<Collider&>(*this));
    const Pose root = (shape->body ? shape->body->GetObject() : GetObject()).GetWorldPose();
    const btTransform place = ToBullet(root);
    Vec3 nearest = point;
    float best = 1e30f;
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
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
            take(NearestOnTriangle(point, {own.ToWorld(vertices[indices[i]].position),
                                           own.ToWorld(vertices[indices[i + 1]].position),
                                           own.ToWorld(vertices[indices[i + 2]].position)}));
    }
    return nearest;
}

void BoxCollider::Make(ColliderShape& shape, const Pose& frame) const {
    shape.Add(std::make_unique<btBoxShape>(ToBullet(glm::abs(m_size * frame.scale) * 0.5f)),
              ToBullet(Pose{frame.ToWorld(m_centre), frame.rotation}));
}

void CapsuleCollider::Make(ColliderShape& shape, const Pose& frame) const {
    const float scale = std::abs(frame.scale[m_axis]), radius = m_radius * scale;
    const float core = std::max(m_length * scale - 2 * radius, 0.0f);
    std::unique_ptr<btCollisionShape> capsule;
    if (m_axis == 0) capsule = std::make_unique<btCapsuleShapeX>(radius, core);
    else if (m_axis == 1) capsule = std::make_unique<btCapsuleShape>(radius, core);
    else capsule = std::make_unique<btCapsuleShapeZ>(radius, core);
    shape.Add(std::move(capsule), ToBullet(Pose{frame.ToWorld(m_centre), frame.rotation}));
}

void MeshCollider::Make(ColliderShape& shape, const Pose& frame) const {
    if (!m_mesh || m_mesh->indices.empty()) return LogOnce("a mesh collider has no mesh: " + GetObject().m_name);
    shape.triangles = std::make_unique<btTriangleMesh>();
    const auto corner = [&](std::size_t i) {
        return ToBullet(m_mesh->vertices[m_mesh->indices[i]].position * frame.scale);
    };
    for (std::size_t i = 0; i + 2 < m_mesh->indices.size(); i += 3)
        shape.triangles->addTriangle(corner(i), corner(i + 1), corner(i + 2));
    auto mesh = std::make_unique<RoadShape>(*shape.triangles);
    // What rolls over the border of two triangles must not stumble over it.
    shape.edges = std::make_unique<btTriangleInfoMap>();
    btGenerateInternalEdgeInfo(mesh.get(), shape.edges.get());
    shape.Add(std::move(mesh), ToBullet(Pose{frame.position, frame.rotation}));
}

void WallCollider::Make(ColliderShape& shape, const Pose& frame) const {
    const Pose own = GetObject().GetWorldPose();
    for (const Block& block : m_blocks) {
        auto hull = std::make_unique<btConvexHullShape>();
        for (const Vec3 corner : block.corners) hull->addPoint(ToBullet(corner * frame.scale), false);
        hull->recalcLocalAabb();
        hull->setMargin(WallMargin);
        const btVector3 facing = ToBullet(own.rotation * block.facing);
        const float distance = facing.dot(ToBullet(own.ToWorld(block.facePoint)));
        shape.Add(std::move(hull), ToBullet(Pose{frame.position, frame.rotation})).face = {facing.x(), facing.y(),
                                                                                           facing.z(), distance};
    }
}

} // namespace engine
