#pragma once
// What advances with game time each frame: animators and timelines.
#include "engine/core/Component.h"

#include <string>

namespace engine {

class Animated : public Component {
public:
    virtual void Advance(float seconds) = 0; // once a frame while it is enabled
    void OnEnable() override;
    void OnDisable() override;

protected:
    // Calls a method listed in HANDLERS, "Hit" or "Hit(2)", of a component on the object or above it.
    void Call(Object& object, const std::string& method);
};

// Advances all enabled ones, in that order: the application's World::m_animate.
void AdvanceAnimations(float seconds);

} // namespace engine
