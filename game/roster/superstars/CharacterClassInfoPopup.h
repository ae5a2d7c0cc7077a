#pragma once
// Describes all classes of fighters; the selected superstar's class comes first.
#include "game/shell/popups/GenericInfoPopUp.h"

class CharacterClassInfoPopup : public GenericInfoPopUp {
public:
    engine::Ref<engine::Object> m_charClasses; // its children are named after the classes
    engine::Ref<engine::Object> m_selected;    // the frame around the first
    MORE_FIELDS(GenericInfoPopUp, m_charClasses, m_selected)
    MORE_HANDLERS(GenericInfoPopUp)
    void OnEnable() override;
};
