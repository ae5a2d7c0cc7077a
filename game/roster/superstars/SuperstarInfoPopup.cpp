#include "SuperstarInfoPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(SuperstarInfoPopup)

void SuperstarInfoPopup::OnEnable() {
    GenericInfoPopUp::OnEnable();
    const CharacterManager& roster = CharacterManager::Instance();
    const auto star = roster.GetMySuperStar(GameManager::instance->currentSelectedCharId);
    if (!star) return;
    m_plate->Show(*star);
    AssetDataManager::GetSprite(star->m_characterShortName, TextureTypes::CharacterArt).ShowIn(*characterImage);
    const std::pair<engine::Label*, const char*> texts[] = {
        {heightTxt, "Height"}, {weightTxt, "Weight"}, {hometownTxt, "Hometown"},       {factionTxt, "Faction"},
        {titleTxt, "Title"},   {bioTxt, "Bio"},       {careerHighlightsTxt, "Career"},
    };
    for (const auto& [label, what] : texts)
        label->SetTerm("Info_Superstar_" + star->m_characterShortName + "_" + what + "_Key");
    // The last ability needs the most hype.
    const auto* move = star->m_abilityNames.empty()
                           ? nullptr
                           : roster.GetGroupAbility(star->m_characterId, star->m_abilityNames.back());
    signatureMoveTxt->SetTerm(move ? move->m_ability_name : "");
}
