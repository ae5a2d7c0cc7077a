#pragma once
// Looks up an item's category by its id.
#include "game/records/ItemCategoryFile.h"

#include <map>

struct InventoryCategory {
    std::string m_id;
    std::string m_type;
    std::string m_item_code; // key of the item's picture
};

class GameItemCategory {
public:
    static inline const std::string CHARACTER = "CHARACTER";
    static inline const std::string STAMINA_PACK = "STAMINA_PACK";

    static GameItemCategory& Instance();

    // The first row seen for an id holds for the whole run.
    void PopulateData(const std::vector<JsonVaskGameItemCategory::InventoryList>& a_data);
    // Empty for an unknown id.
    std::string GetItemCategoryType(std::string_view a_itemId) const;
    std::string GetItemCategoryCode(std::string_view a_itemId) const;

private:
    std::map<std::string, InventoryCategory, std::less<>> m_itemCategory;
};
