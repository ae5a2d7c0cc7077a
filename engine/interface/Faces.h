#pragma once
// Draws each kind of graphic into a mesh, not yet placed.
#include "Elements.h"

namespace engine {

struct FlatMesh;

struct Manner {
    Vec2 size{0};    // units
    float scale = 1; // pixels per unit
    float open = 1;  // how much of a button's lip is seen
    bool isDisabled = false;
    bool isCaretLit = false;
};

// Changes whenever the graphic would look different, but not with the scale.
std::uint64_t KeyOf(const Graphic& graphic, const Manner& manner);
void DrawFace(const Graphic& graphic, const Manner& manner, FlatMesh& mesh);

} // namespace engine
