#pragma once
// Looks down on the ground before the camera and draws what throws shadows there.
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
