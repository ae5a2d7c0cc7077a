#pragma once
// The item category file: what kind of item each id is.
#include "StaticFile.h"

#include <vector>

namespace JsonVaskGameItemCategory {

struct InventoryList {
    std::string id;
    std::string type;      // "CHARACTER", "STAMINA_PACK", ...
    std::string item_code; // key of the item's picture
    FIELDS(id, type, item_code)
};

struct Data {
    std::vector<InventoryList> inventory_list;
    FIELDS(inventory_list)
};

using VaskGameItemCategory = StaticFile<Data>;

} // namespace JsonVaskGameItemCategory
