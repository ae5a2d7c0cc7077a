#pragma once
#include "ContentDownloads.h"
#include "game/backend/ozyx/ComponentSingleton.h"

namespace OzyX {

// Fetches what the library's file manager keeps.
class DownloadManager : public ComponentSingleton<DownloadManager, ContentDownloads> {
public:
    DownloadManager() { maxDownloadQ = 3; }

    void SeasonFileAdd(const FileNames& fName) { FileNameHolderDic[FileDownloadCheckPoint::eSeasonCheckPoint] = fName; }

private:
    void FillFileNameHolderList() override;
};

} // namespace OzyX
