#pragma once
// Things on the road and in rewards. Their origin is on the ground below their middle, their front looks along z;
// the mesh's own bounds serve as size for a collider.
#include "engine/core/Template.h"
#include "engine/graphics/Mesh.h"

// Obstacles and traffic by the names of their types, with or without the prefix ("FLY_", "BS_", ...): "TRAFIC_CONE",
// "CRATE", "CAR", "BUS_BLUE". An unknown one is a crate.
engine::MeshRef PropMesh(const std::string& name);
// Adds "Model"; those "ON_FIRE" and "BURNING_" ones burn.
engine::Part& AddProp(engine::Part& parent, const std::string& name);

// The same in pieces: a jointed mesh with a bone for each, and their boxes. Bones stand in the boxes' middles.
struct PropPieces {
    struct Piece {
        engine::Vec3 centre, size;
    };
    engine::MeshRef mesh;
    std::vector<Piece> pieces;
};
PropPieces BreakProp(const engine::Mesh& mesh);

// A race chest with "Lid", whose hinge is at its back: turn it about x by up to -110 degrees.
engine::Part& AddChest(engine::Part& parent, const engine::Colour& colour);
