#pragma once
// Shapes that are nothing but light.
#include "engine/graphics/Mesh.h"

engine::MeshRef MakeRays(const engine::Colour& colour, int count, float radius); // a burst that faces the camera
engine::MeshRef MakeShockRing(const engine::Colour& colour);                     // lies on the ground
