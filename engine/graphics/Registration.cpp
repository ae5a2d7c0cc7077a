// What of the 3D world layout files may name.
#include "Camera.h"
#include "engine/core/TemplateFile.h"

namespace engine {

REGISTER_COMPONENT(Camera)
REGISTER_COMPONENT(CameraBrain)

} // namespace engine
