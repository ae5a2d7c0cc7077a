/*
 * Names and pictures the superstar just received whenever the popup is enabled. An item waiting to
 * be exchanged takes precedence and selects the texts for a duplicate; otherwise the superstar
 * comes from the unlock screen. Continuing leads on to the exchange if items still wait for it.
 */
#include "CharacterUnlockPopup.h"

#include "UiSuperstarUnLockScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"

REGISTER_COMPONENT(CharacterUnlockPopup)

void CharacterUnlockPopup::OnEnable() {
    const auto twice = GameManager::instance->PeekLiquidateItem();
    const std::string id = twice ? twice->item_id : UiSuperstarUnLockScreen::GetSuperstar();
    const auto star = CharacterManager::Instance().GetMySuperStar(id);
    _TextTitle->SetTerm(twice ? "Key_Owned_Item_Title" : "Key_NewCharacter_Title");
    _TextBody->SetTerm(twice ? "Key_Owned_Item_Body" : "Key_NewCharacter_Body");
    // An unknown superstar gets an empty name, while the picture is still looked up by its id.
    characterName_text->SetTerm(star ? star->m_displayName : "");
    AssetDataManager::GetSprite(id, TextureTypes::CharacterArt).ShowIn(*m_characterRefereneTransform);
}

void CharacterUnlockPopup::OnCliclck_Continue() {
    ButtonPressInvoke(0);
    // Asked anew at the press, not remembered from OnEnable.
    if (GameManager::instance->IsItemsToLiquidate())
        PopupManager::Instance->ShowToClose(ePopupName::LiquidatePopup, true);
}
