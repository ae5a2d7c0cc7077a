#include "DownloadAssets.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(DownloadAssets)
