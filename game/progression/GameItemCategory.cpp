#include "GameItemCategory.h"

#include "engine/core/PerRun.h"

GameItemCategory& GameItemCategory::Instance() { return engine::OfThisRun<GameItemCategory>(); }

void GameItemCategory::PopulateData(const std::vector<JsonVaskGameItemCategory::InventoryList>& a_data) {
    for (const auto& row : a_data)
        m_itemCategory.try_emplace(row.id, InventoryCategory{row.id, row.type, row.item_code});
}

std::string GameItemCategory::GetItemCategoryType(std::string_view a_itemId) const {
    const auto it = m_itemCategory.find(a_itemId);
    return it == m_itemCategory.end() ? "" : it->second.m_type;
}

std::string GameItemCategory::GetItemCategoryCode(std::string_view a_itemId) const {
    const auto it = m_itemCategory.find(a_itemId);
    return it == m_itemCategory.end() ? "" : it->second.m_item_code;
}
