#pragma once
// Dormant: makes one mesh of a figure's many, so that it is drawn at once.
#include "engine/core/Component.h"

class SkinnedMeshCombiner : public engine::Component {
public:
    void CombineAll(); // of those that are shown, but for parts with a picture of their own
};
