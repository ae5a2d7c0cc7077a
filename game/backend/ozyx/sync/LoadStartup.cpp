/*
 * Loads the Startup scene once the files of the game launch are ready.
 */
#include "LoadStartup.h"

#include "FileManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

namespace OzyX {

REGISTER_COMPONENT(LoadStartup)

void LoadStartup::OnStart() {
    FileManager::Instance->HandleFileDownloadSuccess.Add(this, &LoadStartup::OnFilesReady);
    // The checkpoint may have been reported before this start, and its event would then not come
    // again.
    if (FileManager::Instance->GetDownloadStatus(FileDownloadCheckPoint::eGameLaunchCheckPoint))
        OnFilesReady(FileDownloadCheckPoint::eGameLaunchCheckPoint);
}

void LoadStartup::OnFilesReady(FileDownloadCheckPoint checkPoint) {
    if (checkPoint != FileDownloadCheckPoint::eGameLaunchCheckPoint) return;
    // Removed first, so a later report cannot load the scene twice.
    FileManager::Instance->HandleFileDownloadSuccess.Remove(this, &LoadStartup::OnFilesReady);
    GetWorld().LoadScene("Startup");
}

} // namespace OzyX
