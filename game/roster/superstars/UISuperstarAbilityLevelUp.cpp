/*
 * Supplies the rows for an upgraded ability and leads back to its popup. The ability's id travels
 * as the screen's custom data and is read both for the rows and for the return.
 */
#include "UISuperstarAbilityLevelUp.h"

#include "UiSuperstarScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tutorial/FTUEManager.h"

REGISTER_COMPONENT(UISuperstarAbilityLevelUp)

std::string UISuperstarAbilityLevelUp::GetAbilityId() const {
    // The pointer form of any_cast gives null for a missing value or another type instead of
    // throwing.
    const auto* id = std::any_cast<std::string>(&m_customData_1);
    return id ? *id : std::string();
}

std::vector<LevelUpRow> UISuperstarAbilityLevelUp::ListChanges(MySuperStar& star) {
    const std::string id = GetAbilityId();
    const MyAbility& ability = star.GetMyAbility(id);
    abilityNameText->SetTerm(ability.m_ability_name);
    AssetDataManager::GetAbilityIcon(star.m_characterShortName, id).ShowIn(*m_AbilityIcon);
    // The superstar already has the new level, so the old one is derived: 4 gives a row from 3 to
    // 4.
    std::vector<LevelUpRow> rows{
        {"LEVEL", ability.m_level - 1, ability.m_level, {.icon = "upgrade", .colour = "green"}}};
    for (const GroupAbilityStats& stat : ability.m_currentStats) {
        const auto* before = CharacterManager::Instance().GetGroupAbilityStat_Name(
            star.m_characterId, id, ability.m_level - 1, stat.m_stat_name);
        // A stat that the level before did not have counts up from 0.
        rows.push_back({stat.m_stat_name,
                        before ? before->m_percent_inc : 0,
                        stat.m_percent_inc,
                        {.icon = "fist", .colour = "orange"},
                        "%"});
    }
    return rows;
}

void UISuperstarAbilityLevelUp::onClickContinueButton() {
    ButtonClicked("Continue");
    ScreenController::Instance->ShowScreen(eScreens::SuperstarScreen);
    if (FTUEManager::IsPointingTheWay()) return;
    auto* screen = dynamic_cast<UiSuperstarScreen*>(ScreenController::Instance->GetScreen(eScreens::SuperstarScreen));
    // The screen notes the id for later if it is not active yet.
    if (screen) screen->OpenAbilityPopup(GetAbilityId());
}
