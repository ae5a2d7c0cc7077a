#include "CollisionMesh.h"

#include "Physics.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <LinearMath/btAabbUtil2.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
// Metres: how far a box may lead out of its middle's square, and that with the tree's rounding.
constexpr float Square = 2, Reach = 1.2f, Beyond = 1.35f;

int CountSquares(float metres) { return static_cast<int>(std::floor(metres / Square)); }
int SquareAt(int column, int row) { return row * 0x10000 + column; }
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
        const auto near = m_mesh.m_squares.find(SquareAt(CountSquares(middle.x()), CountSquares(middle.z())));
        if (near == m_mesh.m_squares.end()) return;
        btOptimizedBvh& tree = *m_mesh.m_whole->getOptimizedBvh();
        unsigned short from[3], to[3];
        tree.quantizeWithClamp(from, low, 0);
        tree.quantizeWithClamp(to, high, 1);
        for (const int i : near->second) {
            const btQuantizedBvhNode& leaf = tree.getQuantizedNodeArray()[i];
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

    std::vector<std::pair<int, int>> found; // square and leaf
    btOptimizedBvh& tree = *m_whole->getOptimizedBvh();
    const btVector3 around(Beyond, 0, Beyond);
    for (int i = 0; i < tree.getQuantizedNodeArray().size(); ++i) {
        const btQuantizedBvhNode& node = tree.getQuantizedNodeArray()[i];
        if (!node.isLeafNode()) continue;
        const btVector3 low = tree.unQuantize(node.m_quantizedAabbMin) - around,
                        high = tree.unQuantize(node.m_quantizedAabbMax) + around;
        for (int row = CountSquares(low.z()); row <= CountSquares(high.z()); ++row)
            for (int column = CountSquares(low.x()); column <= CountSquares(high.x()); ++column)
                found.emplace_back(SquareAt(column, row), i);
    }
    std::ranges::sort(found);
    m_leaves.reserve(found.size());
    for (const auto& [square, leaf] : found) {
        m_leaves.push_back(leaf);
        std::span<const int>& own = m_squares[square];
        own = {&m_leaves.back() - own.size(), own.size() + 1};
    }
}

} // namespace engine
