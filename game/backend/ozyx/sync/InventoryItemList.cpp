/*
 * Reads the checkpoint lists once, on first use; if that fails, the warning is logged once and the
 * list stays empty.
 */
#include "InventoryItemList.h"

#include "engine/core/Log.h"
#include "engine/storage/GameFile.h"

namespace OzyX {

InventoryItemList& InventoryItemList::Instance() {
    static InventoryItemList list = [] {
        std::string fault;
        auto read = engine::TryGameFile<InventoryItemList>("assets/GameBalancingSettings.json", fault);
        if (!read) engine::LogWarning(fault);
        return std::move(read).value_or(InventoryItemList{});
    }();
    return list;
}

} // namespace OzyX
