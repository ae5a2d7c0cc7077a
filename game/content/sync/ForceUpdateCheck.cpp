#include "ForceUpdateCheck.h"

#include "engine/core/TemplateFile.h"
#include "engine/storage/Preferences.h"

REGISTER_COMPONENT(ForceUpdateCheck)

bool ForceUpdateCheck::CheckVersion() const { return engine::Preferences::Get().GetFloat("REQ_VERSION") <= _Version; }
