#include "OzySoundEventEmitter.h"

#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(OzySoundEventEmitter)
