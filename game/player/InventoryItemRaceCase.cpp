/*
 * Looks up the assigned case at each tap and opens its popup; without a manager or a match, the
 * tap does nothing.
 */
#include "InventoryItemRaceCase.h"

#include "engine/core/TemplateFile.h"
#include "game/economy/cases/RaceCasePopup.h"
#include "game/economy/cases/RaceChestManager.h"

REGISTER_COMPONENT(InventoryItemRaceCase)

void InventoryItemRaceCase::OnButtonClicked() {
    const auto& chests = RaceChestManager::Instance;
    const Chest* chest = chests ? chests->GetChestByID(chestAssigned) : nullptr;
    if (chest) RaceCasePopup::Open(*chest, true);
}
