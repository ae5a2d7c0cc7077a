/*
 * Shows an ability of a superstar and fills whole rows of such widgets. ShowAbilities adds copies
 * of the row's first child until there are enough and calls SetAbility on those in use, which
 * keeps the superstar and the id. A tap later reads both to open the popup, so SetAbility has to
 * come first.
 */
#include "UIAbility.h"

#include "AbilityInfoPopup.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/content/icons/ClassColour.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;

REGISTER_COMPONENT(UIAbility)

void UIAbility::SetAbility(std::shared_ptr<MySuperStar> mySuperStar, const std::string& a_abilityId) {
    m_MySuperStar = std::move(mySuperStar);
    m_abilityId = a_abilityId;
    // Read from the member, because the parameter has been moved from.
    const MySuperStar& star = *m_MySuperStar;
    const MySuperStarAbility* held = star.GetCurrentAbility(a_abilityId); // replies may change their order
    // An ability that the superstar does not hold is shown at level 1.
    const int level = held ? held->m_level : 1;
    const auto* ability = CharacterManager::Instance().GetGroupAbility(star.m_characterId, a_abilityId);
    AssetDataManager::GetAbilityIcon(star.m_characterShortName, a_abilityId).ShowIn(*abilityIcon);
    SetClassColour(*m_classColour, star.m_characterClass);
    abilityName_Text->SetTerm(ability ? ability->m_ability_name : "Ability");
    const char* term = star.IsAbilityAtItsBest(a_abilityId) ? "ABILITY_MAX_LEVEL" : "ABILITY_LEVEL";
    abilityLevel_Text->SetText(
        LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue(term), std::to_string(level)));
    // The widget can also stand on an object without a button, and then it marks no upgrade.
    const bool leadsToUpgrade = GetObject().Get<Button>() && star.m_isOwned;
    m_upgraedPossible->SetActive(leadsToUpgrade && star.IsAbilityUpgradePossible(a_abilityId));
}

void UIAbility::ShowAbilityInfo() {
    const auto name = m_MySuperStar->m_isOwned ? ePopupName::AbilityInfoPopup : ePopupName::AbilityInfoMaxLevelPopup;
    auto* popup = dynamic_cast<AbilityInfoMaxLevelPopup*>(PopupManager::Instance->ShowToClose(name, true));
    if (popup) popup->Init(m_MySuperStar, m_abilityId);
}

void ShowAbilities(Object& row, const std::shared_ptr<MySuperStar>& star) {
    const auto& abilities = star->m_abilityNames;
    while (row.GetChildCount() < abilities.size()) World::Get().Copy(row.GetChild(0), &row);
    // Goes over all children, so that after a superstar with four abilities one with three hides
    // the fourth.
    for (std::size_t i = 0; i < row.GetChildCount(); ++i) {
        Object& each = row.GetChild(i);
        each.SetActive(i < abilities.size());
        if (i < abilities.size()) each.Get<UIAbility>()->SetAbility(star, abilities[i]);
    }
}
