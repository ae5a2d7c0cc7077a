/*
 * Fills the biography popup for the superstar that the superstar's screen shows, or leaves it as
 * it is when none is found.
 */
#include "SuperstarInfoPopup.h"

#include "UiSuperstarScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"

REGISTER_COMPONENT(SuperstarInfoPopup)

void SuperstarInfoPopup::OnEnable() {
    GenericInfoPopUp::OnEnable();
    const auto star = UiSuperstarScreen::FindShown();
    if (!star) return;
    m_plate->Show(*star);
    AssetDataManager::GetSprite(star->m_characterShortName, TextureTypes::CharacterArt).ShowIn(*characterImage);
    const std::pair<engine::Label*, const char*> texts[] = {
        {heightTxt, "Height"}, {weightTxt, "Weight"}, {hometownTxt, "Hometown"},       {factionTxt, "Faction"},
        {titleTxt, "Title"},   {bioTxt, "Bio"},       {careerHighlightsTxt, "Career"},
    };
    // The short name "Abc" and "Height" give the term Info_Superstar_Abc_Height_Key.
    for (const auto& [label, what] : texts)
        label->SetTerm("Info_Superstar_" + star->m_characterShortName + "_" + what + "_Key");
    // The last ability needs the most hype.
    const auto* move =
        star->m_abilityNames.empty()
            ? nullptr
            : CharacterManager::Instance().GetGroupAbility(star->m_characterId, star->m_abilityNames.back());
    // move is null for a superstar without abilities, as back() must not be called on an empty
    // list, and also when the lookup finds nothing.
    signatureMoveTxt->SetTerm(move ? move->m_ability_name : "");
}
