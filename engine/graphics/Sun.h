#pragma once
// Draws the shadow map of the ground before the camera, as seen from the sun.
#include "Eye.h"

namespace engine {

class Sun {
public:
    Sun();
    void Shine(const Mood& mood, const View& view, bool hasShadows);

private:
    Eye m_eye;
};

} // namespace engine
