#pragma once
// What runs along game time each frame: animators and timelines.
#include "engine/core/Component.h"

namespace engine {

class Animated : public Component {
public:
    virtual void Advance(float seconds) = 0; // once a frame while it is enabled
    void OnEnable() override;
    void OnDisable() override;
};

// All live ones, in order of enabling: the application's World::m_animate.
void AdvanceAnimations(float seconds);

} // namespace engine
