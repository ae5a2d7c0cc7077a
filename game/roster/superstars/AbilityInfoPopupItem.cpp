/*
 * Compares what the player holds of one item with what is needed, and shows the result by colour,
 * check mark and find button. Init also returns that result, so that the caller can combine
 * several items. The item's id and the action are kept for a later press of the button.
 */
#include "AbilityInfoPopupItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/AssetDataManager.h"

using namespace engine;

REGISTER_COMPONENT(AbilityInfoPopupItem)

bool AbilityInfoPopupItem::Init(const std::string& metalName, int requiredMetal, Find findBtnAction) {
    m_metalName = metalName;
    m_findBtnAction = std::move(findBtnAction);
    const int held = BackendDataManager::GetCurrency(metalName);
    // An exact match is enough: 20 of 20 shows the check mark, 19 of 20 the find button.
    const bool isEnough = held >= requiredMetal;
    AssetDataManager::SetSprite(*iconImage, metalName, TextureTypes::Currency);
    progressTextLeftPart->SetText(Number(held, "#,##0"));
    progressTextLeftPart->m_colour = isEnough ? m_sufficientColor : m_insufficientColor;
    progressTextRightPart->SetText("/" + std::to_string(requiredMetal));
    progressBarRolloverImage->SetActive(isEnough);
    checkImage->SetActive(isEnough);
    m_btnFind->SetActive(!isEnough);
    return isEnough;
}

void AbilityInfoPopupItem::FindBtnClicked() {
    // Calling an empty std::function would throw, so a press before an action is set does nothing.
    if (m_findBtnAction) m_findBtnAction(m_metalName);
}
