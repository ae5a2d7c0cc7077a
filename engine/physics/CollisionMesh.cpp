#include "CollisionMesh.h"

#include "Physics.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <LinearMath/btAabbUtil2.h>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

namespace {
// Metres: how far a box may lead out of its middle's square, and that with the tree's rounding.
constexpr float Square = 2, Reach = 1.2f, Beyond = 1.35f;

int CountSquares(float metres) { return static_cast<int>(std::floor(metres / Square)); }
} // namespace

// Wheels and bikes look for the few triangles below them several times a step: it asks the square that they are on.
// They are the same as the library's tree would find, in the same order.
class CollisionMesh::Shape : public btBvhTriangleMeshShape {
public:
    explicit Shape(const CollisionMesh& mesh)
        : btBvhTriangleMeshShape(mesh.m_whole->getMeshInterface(), true, false), m_mesh(mesh) {
        setOptimizedBvh(mesh.m_whole->getOptimizedBvh());
    }

    void processAllTriangles(btTriangleCallback* callback, const btVector3& low, const btVector3& high) const override {
        const btVector3 size = high - low, middle = (low + high) * 0.5f;
        if (size.x() > 2 * Reach || size.z() > 2 * Reach)
            return btBvhTriangleMeshShape::processAllTriangles(callback, low, high);
        const int column = CountSquares(middle.x()) - m_mesh.m_firstColumn,
                  row = CountSquares(middle.z()) - m_mesh.m_firstRow;
        if (column < 0 || column >= m_mesh.m_columns || row < 0 || row >= m_mesh.m_rows) return;
        const auto square = static_cast<std::size_t>(row * m_mesh.m_columns + column);
        btOptimizedBvh& tree = *m_mesh.m_whole->getOptimizedBvh();
        unsigned short from[3], to[3];
        tree.quantizeWithClamp(from, low, 0);
        tree.quantizeWithClamp(to, high, 1);
        for (int i = m_mesh.m_starts[square]; i < m_mesh.m_starts[square + 1]; ++i) {
            const btQuantizedBvhNode& leaf = m_mesh.m_leaves[static_cast<std::size_t>(i)];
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
    m_triangles.setPremadeAabb(m_whole->getLocalAabbMin(), m_whole->getLocalAabbMax()); // or each shape looks for it
    FillSquares();
    // What rolls over the border of two triangles must not stumble over it.
    Shape shape(*this);
    btGenerateInternalEdgeInfo(&shape, &m_edges);
}

void CollisionMesh::FillSquares() {
    int stride = 0, indexStride = 0, corners = 0, triangles = 0;
    PHY_ScalarType type{}, indexType{};
    const unsigned char *vertices = nullptr, *indices = nullptr;
    m_triangles.getLockedReadOnlyVertexIndexBase(&vertices, corners, type, stride, &indices, indexStride, triangles,
                                                 indexType);
    m_corners = reinterpret_cast<const btVector3*>(vertices);

    btOptimizedBvh& tree = *m_whole->getOptimizedBvh();
    const btVector3 around(Beyond, 0, Beyond);
    const btVector3 first = m_whole->getLocalAabbMin() - 2 * around, last = m_whole->getLocalAabbMax() + 2 * around;
    m_firstColumn = CountSquares(first.x());
    m_firstRow = CountSquares(first.z());
    m_columns = CountSquares(last.x()) - m_firstColumn + 1;
    m_rows = CountSquares(last.z()) - m_firstRow + 1;
    const auto forAll = [&](auto code) {
        for (int i = 0; i + 1 < tree.getQuantizedNodeArray().size(); ++i) { // the last one is a spare
            const btQuantizedBvhNode& node = tree.getQuantizedNodeArray()[i];
            if (!node.isLeafNode()) continue;
            const btVector3 low = tree.unQuantize(node.m_quantizedAabbMin) - around,
                            high = tree.unQuantize(node.m_quantizedAabbMax) + around;
            for (int row = CountSquares(low.z()); row <= CountSquares(high.z()); ++row)
                for (int column = CountSquares(low.x()); column <= CountSquares(high.x()); ++column)
                    code(static_cast<std::size_t>((row - m_firstRow) * m_columns + column - m_firstColumn), node);
        }
    };
    // Counted first, so that each knows its place.
    m_starts.resize(static_cast<std::size_t>(m_columns * m_rows) + 1);
    forAll([&](std::size_t square, const auto&) { ++m_starts[square + 1]; });
    std::partial_sum(m_starts.begin(), m_starts.end(), m_starts.begin());
    m_leaves.resize(static_cast<std::size_t>(m_starts.back()));
    std::vector<int> next = m_starts;
    forAll([&](std::size_t square, const auto& leaf) { m_leaves[static_cast<std::size_t>(next[square]++)] = leaf; });
}

} // namespace engine
