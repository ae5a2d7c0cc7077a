/*
 * Fills the popup with an ability's icon, texts and stats, at its present level and the next. Init
 * keeps the superstar and the ability's id first, because IsMaxed reads both, and the result
 * decides whether anything about a next level is shown. Last comes ShowUpgrade, which does nothing
 * here and lets a derived popup add its own part.
 */
#include "AbilityInfoMaxLevelPopup.h"

#include "AbilityInfoPopupStatItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/content/icons/ClassColour.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(AbilityInfoMaxLevelPopup)

bool AbilityInfoMaxLevelPopup::IsMaxed(const MyAbility& ability) const {
    const auto* best =
        CharacterManager::Instance().m_gameAbility.GetHighestOpenLevel(m_abilityId, mySuperStar->m_quality_level);
    // Any one of three reasons is enough: there is no next level, the quality opens no level at
    // all, or the best open level is reached. If the quality opens levels up to 3, an ability at
    // level 3 counts as maxed even though a level 4 exists.
    return !ability.m_nextGameLevel || !best || ability.m_level >= best->m_level;
}

void AbilityInfoMaxLevelPopup::Init(std::shared_ptr<MySuperStar> star, const std::string& ability) {
    // The superstar must not be null, as it is used at once.
    mySuperStar = std::move(star);
    m_abilityId = ability;
    const MyAbility& shown = mySuperStar->GetMyAbility(ability);
    const bool isMaxed = IsMaxed(shown);
    const std::string level = LocalizationUtility::GetTermValue(LocalizeKey::KEY_ABILITYINFOPOPYP_LEVEL_HEADER) + " ",
                      now = level + std::to_string(shown.m_level);
    AssetDataManager::GetAbilityIcon(mySuperStar->m_characterShortName, ability).ShowIn(*m_AbilityIcon);
    SetClassColour(*m_classColour, mySuperStar->m_characterClass);
    abilityNameText->SetTerm(shown.m_ability_name);
    abilitydesText->SetTerm(shown.m_ability_desc);
    abilityLevelText->SetText(isMaxed ? now + ", " + LocalizationUtility::GetTermValue("Maxed Out") : now);
    m_hype->SetText(std::to_string(shown.m_hypeToActivate));
    currentLevelHeaderText->SetText(now);
    // Written for a maxed ability too, but then hidden by the next line.
    nextLevelHeaderText->SetText(level + std::to_string(shown.m_level + 1));
    nextLevelHeaderText->GetObject().SetActive(!isMaxed);
    ShowAbilityStats(*m_AbilityInfoStatItemHolder, shown, !isMaxed);
    ShowUpgrade(shown);
}
