#pragma once
// What runs along game time each frame: animators and timelines.
#include "engine/core/Component.h"

#include <string>

namespace engine {

class Animated : public Component {
public:
    virtual void Advance(float seconds) = 0; // once a frame while it is enabled
    void OnEnable() override;
    void OnDisable() override;

protected:
    // A method that HANDLERS lists, "Hit" or "Hit(2)", of a component on the object or above it.
    void Call(Object& object, const std::string& method);
};

// All live ones, in order of enabling: the application's World::m_animate.
void AdvanceAnimations(float seconds);

} // namespace engine
