#pragma once
// All cameras that are enabled, for the stage.
#include <vector>

namespace engine {

class Camera;
std::vector<Camera*>& Cameras();

} // namespace engine
