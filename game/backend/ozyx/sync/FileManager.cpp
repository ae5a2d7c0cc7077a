/*
 * Points the shared sync code at the library's files, on a server folder chosen by the
 * environment. DownloadManager::Instance must be set before OnCreate runs, as it is dereferenced
 * here.
 */
#include "FileManager.h"

#include "DownloadManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/storage/Settings.h"
#include "game/backend/ozyx/OzyXSetting.h"

namespace OzyX {

[[maybe_unused]] static const bool s_isRegistered = engine::RegisterComponent<FileManager>("OzyXFileManager");

void FileManager::OnCreate() {
    if (!ClaimInstance(Instance)) return; // two would write over one another's files
    const bool isProduction = OzyXSetting::Instance().environment == OzyXSetting::Environment::Production;
    // The server part has to end with a slash, since the game's name is put right behind it.
    Init({.server = OzyXSetting::ContentUrl() + "tesselbox/" + (isProduction ? "production/" : "staging/"),
          .game = "marrowfen",
          .version = _VersionString,
          .carried = engine::GameFolder() + "assets/balancingfiles",
          .secretKey = engine::LoadSettings<ContentKey>("OzyXFileManager")._SecretKey},
         *DownloadManager::Instance());
}

void FileManager::OnHandleFileSetSuccess(ContentDownloads& downloads) {
    // Batches run in the order asked. Newer files of other checkpoints wait until
    // StartRequireFilesDownload is called for them.
    downloads.StartRequireFilesDownload(FileDownloadCheckPoint::eBeforeLaunchCheckPoint);
    downloads.StartRequireFilesDownload(FileDownloadCheckPoint::eGameLaunchCheckPoint);
}

} // namespace OzyX
