#include "InventoryItemRaceCase.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/shell/popups/PopupManager.h"

REGISTER_COMPONENT(InventoryItemRaceCase)

void InventoryItemRaceCase::OnButtonClicked() {
    const auto& chests = RaceChestManager::Instance;
    const Chest* chest = chests ? chests->GetChestByID(chestAssigned) : nullptr;
    if (!chest) return;
    chests->SelectChest(chestAssigned, true);
    UiPopup* popup = PopupManager::Instance->ShowToClose(ePopupName::RaceCasePopup, true);
    if (popup && popup->_TextTitle) popup->_TextTitle->SetTerm(chest->chestName);
}
