// Shapes are closed and look outward: a face that is wound the wrong way would be a hole in the picture.
#include "engine/graphics/Mesh.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Shape {
    const char* name;
    std::function<void(MeshBuilder&)> build;
    float volume;
};

// The volume that the faces enclose; negative when they look inward.
float VolumeOf(const Mesh& mesh) {
    // Each triangle spans a tetrahedron with the origin, whose signed volume is a · (b × c) / 6.
    // Over a closed surface the parts outside the shape cancel out, so the origin need not lie
    // inside; the sign follows the winding.
    float volume = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const auto at = [&](std::size_t corner) { return mesh.vertices[mesh.indices[i + corner]].position; };
        volume += glm::dot(at(0), glm::cross(at(1), at(2))) / 6;
    }
    return volume;
}

TEST(MeshTest, ShapesLookOutward) {
    // A place away from the origin also shows whether a shape honours its position and stays
    // closed there.
    const Vec3 somewhere(3, -2, 5);
    // The volumes follow from the arguments. The box takes half sizes: 2 * 4 * 6 = 48. A lathe
    // point is the way along the axis, then the radius, so radius 1 over length 2 gives 2π, about
    // 6.28. The limb has round ends: 1.57 for the cylinder and 0.52 for the ball that they form.
    // Round shapes come out a little smaller because their sides are flat.
    const Shape shapes[] = {
        {"box", [=](MeshBuilder& mesh) { mesh.Box(somewhere, {1, 2, 3}); }, 48},
        {"bevelled box", [=](MeshBuilder& mesh) { mesh.Box(somewhere, {1, 2, 3}, 0.1f); }, 47.5f},
        {"ball", [=](MeshBuilder& mesh) { mesh.Ball(somewhere, {1, 1, 1}, 32); }, 4.1f},
        {"beam", [=](MeshBuilder& mesh) { mesh.Beam(somewhere, somewhere + Vec3(0, 0, 4), 0.5f); }, 4},
        {"upright beam", [=](MeshBuilder& mesh) { mesh.Beam(somewhere, somewhere + Vec3(0, 4, 0), 0.5f); }, 4},
        {"lathe", [=](MeshBuilder& mesh) { mesh.Lathe(somewhere, {0, 1, 0}, {{0, 0}, {0, 1}, {2, 1}, {2, 0}}, 64); },
         6.27f},
        {"lathe upside down",
         [=](MeshBuilder& mesh) { mesh.Lathe(somewhere, {0, -1, 0}, {{0, 0}, {0, 1}, {2, 1}, {2, 0}}, 64); }, 6.27f},
        {"loft",
         [=](MeshBuilder& mesh) { mesh.Loft({{somewhere, 1, 1}, {somewhere + Vec3(0, 0, 2), 1, 1}}, {1, 0, 0}, 64); },
         6.27f},
        {"loft backwards",
         [=](MeshBuilder& mesh) { mesh.Loft({{somewhere, 1, 1}, {somewhere - Vec3(0, 0, 2), 1, 1}}, {1, 0, 0}, 64); },
         6.27f},
        {"limb", [=](MeshBuilder& mesh) { mesh.Limb(somewhere, somewhere + Vec3(2, 0, 0), 0.5f, 0.5f, 48); }, 2.0f},
    };
    for (const Shape& shape : shapes) {
        MeshBuilder builder;
        shape.build(builder);
        const MeshRef mesh = builder.Build();
        // The 4 percent leave room for flat sides and bevels, while a shape turned inside out has
        // a negative volume and fails by far.
        EXPECT_NEAR(VolumeOf(*mesh), shape.volume, shape.volume * 0.04f) << shape.name;
        for (std::size_t i = 0; i < mesh->indices.size(); i += 3) {
            const auto corner = [&](std::size_t k) { return mesh->vertices[mesh->indices[i + k]]; };
            const Vec3 face =
                glm::cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
            // Vertex normals light the surface and are stored apart from the winding, so the
            // volume alone cannot show that they point outward. Their sum is used for its
            // direction only.
            const Vec3 light = corner(0).normal + corner(1).normal + corner(2).normal;
            // A triangle without area has no direction to compare, so it is passed over.
            if (glm::dot(face, face) < 1e-10f) continue;
            ASSERT_GT(glm::dot(face, light), 0) << shape.name << " is lit from behind";
        }
    }
}

TEST(MeshTest, PlacesTurnsAndThins) {
    MeshBuilder fine, coarse(0.4f);
    for (MeshBuilder* builder : {&fine, &coarse}) {
        // The ball is scaled, then turned, then moved: its centre goes from z = 1 to x = 1 and on
        // to x = 11. With radius 0.5 it reaches from 10.5 to 11.5, and the doubled height reaches
        // y = 1.
        builder->Place({10, 0, 0}, AngleAxis(90, {0, 1, 0}), {1, 2, 1});
        builder->Ball({0, 0, 1}, Vec3(0.5f), 24);
    }
    const MeshRef mesh = fine.Build();
    EXPECT_NEAR(mesh->low.x, 10.5f, 0.01f); // what was ahead is on the right
    EXPECT_NEAR(mesh->high.x, 11.5f, 0.01f);
    EXPECT_NEAR(mesh->high.y, 1, 0.01f);
    // The builder's 0.4 thins a ball both around and from pole to pole; 0.4 * 0.4 = 0.16 is below
    // the quarter asked for.
    EXPECT_LT(coarse.CountTriangles() * 4, fine.CountTriangles());
}

} // namespace
