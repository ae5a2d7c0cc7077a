#include "LiquidatePopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/records/Liquidate_Item.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"

REGISTER_COMPONENT(LiquidatePopup)

namespace {

bool IsSuperstar(const Liquidate_Item& item) {
    return GameItemCategory::Instance().GetItemCategoryType(item.item_id) == GameItemCategory::CHARACTER;
}

} // namespace

// The wallet is up to date: it came with the same reply.
void LiquidatePopup::OnEnable() {
    if (PopupManager::Instance->IsPopupInStack(this)) return; // it was only covered, and still shows its item
    const auto item = GameManager::instance->GetLiquidateItem();
    if (!item || item->liquidated_to.empty()) return;
    const GameItem& into = item->liquidated_to.front();
    AssetDataManager::SetSprite(*m_rewardItemsReference, into.id, TextureTypes::Currency);
    m_rewardValue->SetText(std::to_string(into.units));
    _TextBody->SetTerm(IsSuperstar(*item) ? "Liquidate_Reward_Body" : "LIQUIDATE_PACK_BODY");
}

void LiquidatePopup::ShowNext() {
    if (const auto item = GameManager::instance->PeekLiquidateItem())
        PopupManager::Instance->ShowToClose(
            IsSuperstar(*item) ? ePopupName::CharacterUnlockPopup : ePopupName::LiquidatePopup, true);
}

void LiquidatePopup::OnCliclck_Continue() {
    ButtonPressInvoke(0);
    ShowNext();
}
