#pragma once
// Shapes for effects that are made of light.
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderers.h"

engine::MeshRef MakeRays(const engine::Colour& colour, int count, float radius);      // a burst that faces the camera
engine::MeshRef MakeShockRing(const engine::Colour& colour);                          // lies on the ground
engine::ParticleLook MakeSparks(const engine::Colour& light, int count, float speed); // one burst
