/*
 * Fills an inventory entry's icon, name, amount and badge from one Holding.
 */
#include "InventryItem.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/content/AssetDataManager.h"

REGISTER_COMPONENT(InventryItem)

void InventryItem::Set(const Holding& holding) {
    AssetDataManager::SetSprite(*itemIcon, holding.id, holding.kind);
    headerText->SetTerm(holding.name);
    // Groups thousands: 1234 units become "x1,234".
    quantityText->SetText("x" + engine::Number(holding.units, "#,##0"));
    m_badge->SetActive(holding.isNew);
}
