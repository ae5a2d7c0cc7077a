#include "DownloadAssets.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(DownloadAssets)

void DownloadAssets::Show(float part) {
    DownloadPercent_Text->SetText(std::to_string(static_cast<int>(part * 100)) + "%");
    DownloadProgress->m_fill = part;
}
