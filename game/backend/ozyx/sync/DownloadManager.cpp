/*
 * Fills the checkpoint lists from the balancing settings when the server's index is answered.
 */
#include "DownloadManager.h"

#include "InventoryItemList.h"
#include "engine/core/TemplateFile.h"

namespace OzyX {

[[maybe_unused]] static const bool s_isRegistered = engine::RegisterComponent<DownloadManager>("OzyXDownloadManager");

void DownloadManager::FillFileNameHolderList() {
    // A list that SeasonFileAdd set earlier stays, because try_emplace does not overwrite. An
    // unknown checkpoint name is logged and skipped.
    for (const InventoryItem& item : InventoryItemList::Instance().CheckPointsList)
        if (const auto checkPoint = engine::FromName<FileDownloadCheckPoint>(item.name))
            FileNameHolderDic.try_emplace(*checkPoint, item.CheckpointFiles);
        else engine::LogWarning("There is no checkpoint " + item.name);
}

} // namespace OzyX
