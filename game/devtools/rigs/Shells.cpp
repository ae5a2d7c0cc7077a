#include "Shells.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(TestCompression)
REGISTER_COMPONENT(TestPopup1)
REGISTER_COMPONENT(TestPopup2)
REGISTER_COMPONENT(DeleteUser)
