#pragma once
// Tells of a superstar that the player has just received: a new one, or a duplicate that was exchanged for something
// else.
#include "game/shell/popups/UiPopup.h"

class CharacterUnlockPopup : public UiPopup {
public:
    engine::Ref<engine::Object> m_characterRefereneTransform;
    engine::Ref<engine::Label> characterName_text;
    MORE_FIELDS(UiPopup, m_characterRefereneTransform, characterName_text)
    MORE_HANDLERS(UiPopup, OnCliclck_Continue)

    void OnCliclck_Continue();
    void OnEnable() override;
};
