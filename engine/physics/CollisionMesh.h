#pragma once
// What the physics works out of a mesh, once for all colliders that are made of it. Included by this folder's sources
// only.
#include "Collider.h"

#include <btBulletDynamicsCommon.h>

#include <future>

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
    int ColumnOf(const btVector3& place) const { return Count(place.x(), m_low.x(), m_high.x()); }
    int RowOf(const btVector3& place) const { return Count(place.z(), m_low.z(), m_high.z()); }
    static int Count(float place, float low, float high);

    btTriangleMesh m_triangles;
    const btVector3* m_corners = nullptr; // three for each triangle
    std::unique_ptr<btBvhTriangleMeshShape> m_whole;
    mutable btTriangleInfoMap m_edges;
    btVector3 m_low{0, 0, 0}, m_high{0, 0, 0};
    int m_columns = 0;
    std::vector<std::vector<int>> m_squares; // of the map: the tree's leaves that are near, in its order
    std::shared_future<void> m_work;         // goes first, and waits
};

} // namespace engine
