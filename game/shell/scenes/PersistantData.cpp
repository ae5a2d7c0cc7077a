#include "PersistantData.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

REGISTER_COMPONENT(PersistantData)

void PersistantData::OnCreate() { GetWorld().KeepAcrossScenes(GetObject()); }
