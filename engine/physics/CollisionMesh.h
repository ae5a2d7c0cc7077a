#pragma once
// What the physics works out of a mesh, once for all colliders that are made of it. Included by this folder's sources
// only.
#include "Collider.h"

#include <btBulletDynamicsCommon.h>

#include <future>
#include <vector>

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
    // The map in squares, row by row: the tree's leaves at each, and where they start; one start more ends the last.
    int m_firstColumn = 0, m_firstRow = 0, m_columns = 0, m_rows = 0;
    std::vector<int> m_starts;
    std::vector<btQuantizedBvhNode> m_leaves;
    std::shared_future<void> m_work; // goes first, and waits
};

} // namespace engine
