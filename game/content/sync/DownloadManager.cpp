#include "DownloadManager.h"

#include "engine/core/TemplateFile.h"
#include "engine/storage/Preferences.h"

namespace CMSUtility {

REGISTER_COMPONENT(DownloadManager)

void DownloadManager::FillFileNameHolderList() {
    FileNameHolderDic = {{OzyX::FileDownloadCheckPoint::eGameLaunchCheckPoint, {"Txt_CommonKey.csv"}}};
}

bool DownloadManager::CheckVersion() {
    if (const auto* version = FindOnServer(OzyX::VersionRecord))
        engine::Preferences::Get().SetFloat("REQ_VERSION", version->ver);
    return !_ForceUpdate || _ForceUpdate->CheckVersion();
}

} // namespace CMSUtility
