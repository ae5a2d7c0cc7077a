#pragma once
// Dormant: merges a figure's meshes into one, which is faster to draw.
#include "engine/core/Component.h"

class SkinnedMeshCombiner : public engine::Component {
public:
    void CombineAll(); // all visible ones without a picture of their own
};
