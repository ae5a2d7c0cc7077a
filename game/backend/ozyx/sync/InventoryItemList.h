#pragma once
#include "engine/core/Fields.h"

#include <string>
#include <vector>

namespace OzyX {

struct InventoryItem {
    std::string name; // of a FileDownloadCheckPoint
    std::vector<std::string> CheckpointFiles;
    FIELDS(name, CheckpointFiles)
};

// Which files must be there by when: assets/GameBalancingSettings.json.
struct InventoryItemList {
    std::vector<InventoryItem> CheckPointsList;
    FIELDS(CheckPointsList)

    static InventoryItemList& Instance(); // an empty one when the file is missing
};

} // namespace OzyX
