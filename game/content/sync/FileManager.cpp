#include "FileManager.h"

#include "DownloadManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/storage/Settings.h"
#include "game/backend/ozyx/OzyXSetting.h"

REGISTER_COMPONENT(FileManager)

void FileManager::OnCreate() {
    if (!ClaimInstance(Instance)) return; // two would write over one another's files
    Init({.server = OzyX::OzyXSetting::ContentUrl() + "tesselbox/staging/",
          .game = "Pendlewick",
          .version = _VersionString,
          .carried = engine::GameFolder() + "assets/platform_android/balancingfiles",
          .secretKey = engine::LoadSettings<OzyX::ContentKey>("FileManager")._SecretKey,
          .hasBase64Pictures = true},
         *CMSUtility::DownloadManager::Instance());
}

void FileManager::OnHandleFileSetSuccess(OzyX::ContentDownloads& downloads) {
    downloads.StartRequireFilesDownload(OzyX::FileDownloadCheckPoint::eGameLaunchCheckPoint);
}
