#pragma once
// What the physics needs of a mesh, worked out once for all colliders that use it. Included by this folder's sources
// only.
#include "Collider.h"

#include <btBulletDynamicsCommon.h>

#include <cmath>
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
    void TakeCorners();

    btTriangleMesh m_triangles;
    const btVector3* m_corners = nullptr; // three for each triangle
    std::unique_ptr<btBvhTriangleMeshShape> m_whole;
    mutable btTriangleInfoMap m_edges;
    // A grid over the mesh, seen from above. From starts[square] on, `leaves` has those of the library's tree that a
    // box with its middle there may meet: copies, as the tree's own lie scattered in memory.
    struct Map {
        float side, reach; // metres; `reach` is half the size of the largest box
        int firstColumn = 0, firstRow = 0, columns = 0, rows = 0;
        std::vector<int> starts{};
        std::vector<btQuantizedBvhNode> leaves{};
        int Count(float metres) const { return static_cast<int>(std::floor(metres / side)); }
        // Squares are stored in blocks of 4 x 4, so that neighbours are close together in memory.
        std::size_t Find(int column, int row) const {
            return static_cast<std::size_t>((row / 4 * (columns / 4 + 1) + column / 4) * 16 + row % 4 * 4 + column % 4);
        }
        void Fill(btBvhTriangleMeshShape& mesh);
    };
    Map m_forWheels{2, 0.5f}, m_forBodies{4, 1.2f};
    std::shared_future<void> m_work; // last: destroyed first, which waits for Build
};

} // namespace engine
