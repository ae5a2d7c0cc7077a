#pragma once
// What the physics works out of a mesh, once for all colliders that are made of it. Included by this folder's sources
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
    // The mesh seen from above, in squares of that side: the tree's leaves that a box about a point of each may meet,
    // and where they start; one start more ends the last.
    struct Map {
        float side, reach; // metres; the latter from a box's middle to its edges
        int firstColumn = 0, firstRow = 0, columns = 0, rows = 0;
        std::vector<int> starts{};
        std::vector<int> leaves{}; // by their places in the tree: copies take four times the memory
        int Count(float metres) const { return static_cast<int>(std::floor(metres / side)); }
        // Kept in blocks of 4 x 4, so that whoever rides on finds the next ones close by in the memory.
        std::size_t Find(int column, int row) const {
            return static_cast<std::size_t>((row / 4 * (columns / 4 + 1) + column / 4) * 16 + row % 4 * 4 + column % 4);
        }
        void Fill(btBvhTriangleMeshShape& mesh);
    };
    Map m_forWheels{1, 0.5f}, m_forBodies{2, 1.2f};
    std::shared_future<void> m_work; // goes first, and waits
};

} // namespace engine
