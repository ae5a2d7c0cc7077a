#include "CollisionMesh.h"

#include "Physics.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <LinearMath/btAabbUtil2.h>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

namespace {
constexpr float Rounding = 0.15f; // metres, of the tree's boxes
} // namespace

// Wheels and bikes look for the few triangles below them several times a step: this looks in the square they are on, in
// the finest map that their box fits. It finds what the library's tree would, in the same order.
class CollisionMesh::Shape : public btBvhTriangleMeshShape {
public:
    explicit Shape(const CollisionMesh& mesh)
        : btBvhTriangleMeshShape(mesh.m_whole->getMeshInterface(), true, false), m_mesh(mesh) {
        setOptimizedBvh(mesh.m_whole->getOptimizedBvh());
    }

    void processAllTriangles(btTriangleCallback* callback, const btVector3& low, const btVector3& high) const override {
        const btVector3 size = high - low, middle = (low + high) * 0.5f;
        const float reach = std::max(size.x(), size.z()) / 2;
        const Map& map = reach <= m_mesh.m_forWheels.reach ? m_mesh.m_forWheels : m_mesh.m_forBodies;
        if (reach > map.reach) return btBvhTriangleMeshShape::processAllTriangles(callback, low, high);
        const int column = map.Count(middle.x()) - map.firstColumn, row = map.Count(middle.z()) - map.firstRow;
        if (column < 0 || column >= map.columns || row < 0 || row >= map.rows) return;
        const auto square = map.Find(column, row);
        const int first = map.starts[square], end = map.starts[square + 1];
        if (first == end) return;
        btOptimizedBvh& tree = *m_mesh.m_whole->getOptimizedBvh();
        unsigned short from[3], to[3];
        tree.quantizeWithClamp(from, low, 0);
        tree.quantizeWithClamp(to, high, 1);
        for (int i = first; i < end; ++i) {
            const btQuantizedBvhNode& leaf = map.leaves[static_cast<std::size_t>(i)];
            if (!testQuantizedAabbAgainstQuantizedAabb(from, to, leaf.m_quantizedAabbMin, leaf.m_quantizedAabbMax))
                continue;
            const btVector3* corners = m_mesh.m_corners + 3 * leaf.getTriangleIndex();
            btVector3 triangle[] = {corners[0], corners[1], corners[2]};
            callback->processTriangle(triangle, 0, leaf.getTriangleIndex());
        }
    }

private:
    const CollisionMesh& m_mesh;
};

CollisionMesh::CollisionMesh(MeshRef mesh, Vec3 scale, std::launch when)
    : m_work(std::async(when, [this, mesh = std::move(mesh), scale] { Build(*mesh, scale); })) {}

std::unique_ptr<btCollisionShape> CollisionMesh::MakeShape() const {
    m_work.get();
    auto shape = std::make_unique<Shape>(*this);
    shape->setTriangleInfoMap(&m_edges);
    return shape;
}

void CollisionMesh::Build(const Mesh& mesh, Vec3 scale) {
    const auto corner = [&](std::size_t i) { return ToBullet(mesh.vertices[mesh.indices[i]].position * scale); };
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3)
        m_triangles.addTriangle(corner(i), corner(i + 1), corner(i + 2));
    m_whole = std::make_unique<btBvhTriangleMeshShape>(&m_triangles, true);
    m_triangles.setPremadeAabb(m_whole->getLocalAabbMin(), m_whole->getLocalAabbMax()); // else each shape works it out
    TakeCorners();
    for (Map* map : {&m_forWheels, &m_forBodies}) map->Fill(*m_whole);
    // What rolls over the border of two triangles must not stumble over it.
    Shape shape(*this);
    btGenerateInternalEdgeInfo(&shape, &m_edges);
}

void CollisionMesh::TakeCorners() {
    int stride = 0, indexStride = 0, corners = 0, triangles = 0;
    PHY_ScalarType type{}, indexType{};
    const unsigned char *vertices = nullptr, *indices = nullptr;
    m_triangles.getLockedReadOnlyVertexIndexBase(&vertices, corners, type, stride, &indices, indexStride, triangles,
                                                 indexType);
    m_corners = reinterpret_cast<const btVector3*>(vertices);
}

void CollisionMesh::Map::Fill(btBvhTriangleMeshShape& mesh) {
    btOptimizedBvh& tree = *mesh.getOptimizedBvh();
    const btVector3 around(reach + Rounding, 0, reach + Rounding);
    const btVector3 first = mesh.getLocalAabbMin() - 2 * around, last = mesh.getLocalAabbMax() + 2 * around;
    firstColumn = Count(first.x());
    firstRow = Count(first.z());
    columns = Count(last.x()) - firstColumn + 1;
    rows = Count(last.z()) - firstRow + 1;
    const auto forAll = [&](auto code) {
        for (int i = 0; i + 1 < tree.getQuantizedNodeArray().size(); ++i) { // the last one is a spare
            const btQuantizedBvhNode& node = tree.getQuantizedNodeArray()[i];
            if (!node.isLeafNode()) continue;
            const btVector3 low = tree.unQuantize(node.m_quantizedAabbMin) - around,
                            high = tree.unQuantize(node.m_quantizedAabbMax) + around;
            for (int row = Count(low.z()); row <= Count(high.z()); ++row)
                for (int column = Count(low.x()); column <= Count(high.x()); ++column)
                    code(Find(column - firstColumn, row - firstRow), node);
        }
    };
    // Counted first, to know where each list starts.
    starts.resize(Find(columns - 1, rows - 1) / 16 * 16 + 17);
    forAll([&](std::size_t square, const auto&) { ++starts[square + 1]; });
    std::partial_sum(starts.begin(), starts.end(), starts.begin());
    leaves.resize(static_cast<std::size_t>(starts.back()));
    std::vector<int> next = starts;
    forAll([&](std::size_t square, const auto& leaf) { leaves[static_cast<std::size_t>(next[square]++)] = leaf; });
}

} // namespace engine
