#pragma once
// What the physics works out of a mesh, once for all colliders that are made of it. Included by this folder's sources
// only.
#include "Collider.h"

#include <btBulletDynamicsCommon.h>

#include <future>
#include <span>
#include <unordered_map>

namespace engine {

class CollisionMesh {
public:
    CollisionMesh(MeshRef mesh, Vec3 scale, std::launch when);
    // Each collider needs a shape of its own, which takes no time to make.
    std::unique_ptr<btCollisionShape> MakeShape() const;

private:
    class Shape;
    void Build(const Mesh& mesh, Vec3 scale);
    void FillSquares();

    btTriangleMesh m_triangles;
    const btVector3* m_corners = nullptr; // three for each triangle
    std::unique_ptr<btBvhTriangleMeshShape> m_whole;
    mutable btTriangleInfoMap m_edges;
    std::vector<int> m_leaves; // of the tree, in its order, for one square of the map after the other
    std::unordered_map<int, std::span<const int>> m_squares; // their part of the above
    std::shared_future<void> m_work;                         // goes first, and waits
};

} // namespace engine
