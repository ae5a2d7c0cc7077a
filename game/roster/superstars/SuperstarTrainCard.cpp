/*
 * Draws a training card and reports a tap with the card's index and its new state.
 */
#include "SuperstarTrainCard.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/content/AssetDataManager.h"

REGISTER_COMPONENT(SuperstarTrainCard)

void SuperstarTrainCard::setValue(const std::string& card, int index, bool isSelected, Picked picked) {
    m_index = index;
    m_isSelected = isSelected;
    // Must be callable, since onSelect calls it on a tap.
    m_picked = std::move(picked);
    AssetDataManager::SetSprite(*cardIcon, card, TextureTypes::Currency);
    selectUI->SetActive(isSelected);
}

void SuperstarTrainCard::onSelect() {
    m_isSelected = !m_isSelected;
    selectUI->SetActive(m_isSelected);
    m_picked(m_index, m_isSelected);
}
