/*
 * Moves the entry of the selected superstar's class to the front and puts the frame on it each
 * time the popup opens.
 */
#include "CharacterClassInfoPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(CharacterClassInfoPopup)

void CharacterClassInfoPopup::OnEnable() {
    GenericInfoPopUp::OnEnable();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // Null if the superstar is not found or no entry bears its class's name; the frame is then
    // hidden and the order left as it was.
    engine::Object* own = star ? m_charClasses->Find(star->m_characterClass) : nullptr;
    m_selected->SetActive(own != nullptr);
    if (!own) return;
    own->SetSiblingIndex(0);
    m_selected->SetParent(own, false);
}
