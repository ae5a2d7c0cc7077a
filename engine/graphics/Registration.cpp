// The components of this folder that templates may name.
#include "Camera.h"
#include "engine/core/TemplateFile.h"

namespace engine {

REGISTER_COMPONENT(Camera)
REGISTER_COMPONENT(CameraBrain)

} // namespace engine
