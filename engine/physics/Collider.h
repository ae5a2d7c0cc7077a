#pragma once
// Shapes that things touch with.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/graphics/Mesh.h"

namespace engine {

class Body;
struct ColliderShape; // its counterpart in the physics library

// How a collider answers a touch.
struct SurfaceMaterial {
    float friction = 0.5f, bounce = 0;
    std::string tag; // read by wheels: "Road", "Sand"
};

// A shape of the nearest body on its object or above it. Where there is none it is fixed: it stays where it was when it
// was switched on. Things that code moves need a kinematic body.
class Collider : public Component {
public:
    std::string m_layer; // a name given to DefineLayer; none = "Default"
    bool m_isTrigger = false;
    SurfaceMaterial m_material;

    // The nearest point of the collider to a point in the world; a point inside is its own.
    Vec3 ClosestPoint(Vec3 point) const;
    Body* GetBody() const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    // Adds what it is made of, scaled and placed as seen from `frame`.
    virtual void Make(ColliderShape& shape, const Pose& frame) const = 0;

private:
    friend struct ColliderShape;
    std::shared_ptr<ColliderShape> m_shape;
};

class BoxCollider : public Collider {
public:
    Vec3 m_centre{0}, m_size{1};
    FIELDS(("layer", m_layer), ("trigger", m_isTrigger), ("centre", m_centre), ("size", m_size))

protected:
    void Make(ColliderShape& shape, const Pose& frame) const override;
};

class CapsuleCollider : public Collider {
public:
    Vec3 m_centre{0};
    float m_radius = 0.5f, m_length = 2; // along its axis, round ends included
    int m_axis = 2;                      // 0 x, 1 y, 2 z

protected:
    void Make(ColliderShape& shape, const Pose& frame) const override;
};

// Prepares a mesh for physics on another thread: a whole track takes a tenth of a second. Colliders share the result.
class CollisionMesh;
using CollisionMeshRef = std::shared_ptr<const CollisionMesh>;
CollisionMeshRef Prepare(const MeshRef& mesh);

class MeshCollider : public Collider { // fixed things only: roads and ramps
public:
    MeshRef m_mesh;
    CollisionMeshRef m_prepared; // for a large mesh

protected:
    void Make(ColliderShape& shape, const Pose& frame) const override;
};

// A row of convex blocks that push only back onto the road: a fast body gets a metre deep within one step, where the
// nearest way out may be a block's end. At least a metre thick, or bodies end up behind it.
class WallCollider : public Collider {
public:
    struct Block {
        std::vector<Vec3> corners;
        Plane face, back; // both look at the road; whoever is behind the back is left to the wall on the other side
    };
    std::vector<Block> m_blocks;

protected:
    void Make(ColliderShape& shape, const Pose& frame) const override;
};

} // namespace engine
