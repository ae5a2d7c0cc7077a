/*
 * Offers the superstars that may ride the selected race and passes the choice on to the versus
 * screen. The choice travels through CampaignManager's m_selectedCharacter, while GameManager's
 * currentSelectedCharId only holds the mark. The back key hands the note that nobody was chosen
 * over to the versus screen.
 */
#include "UiCampaignSelectSuperstarScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/campaign/CampaignManager.h"
#include "game/campaign/EligibilityData.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/RoasterScreenItem.h"
#include "game/roster/SuperstarGrid.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(UiCampaignSelectSuperstarScreen)

namespace {

std::vector<std::shared_ptr<MySuperStar>> FindEligible() {
    const CharacterManager& roster = CharacterManager::Instance();
    const auto& race = CampaignManager::Instance().m_selectedRace;
    // Without a race or without a condition, every owned superstar qualifies.
    if (!race || !race->m_race_entry_condition) return roster.OwnedSuperStars();
    EligibilityData eligibility;
    // The condition has to be loaded before it is validated, and the result is read last.
    eligibility.BuildElegibility(*race->m_race_entry_condition);
    eligibility.ValidateEligibility();
    return eligibility.GetEligibleSuperStars();
}

// The strongest one is marked, but not chosen.
void MarkSomebody() {
    // A reference, so the assignment below changes the game's own value. An existing mark stays,
    // and with no first choice the mark stays empty.
    std::string& marked = GameManager::instance->currentSelectedCharId;
    const auto star = CharacterManager::Instance().GetFirstChoice();
    if (marked.empty() && star) marked = star->m_characterId;
}

} // namespace

void UiCampaignSelectSuperstarScreen::OnEnable() {
    MarkSomebody();
    const auto eligible = FindEligible();
    // The message does not end the set-up: the empty list is still shown, which clears away what
    // an earlier race had left.
    if (eligible.empty())
        PopupManager::Instance->GenericErrorPopup(LocalizationUtility::GetTermValue("CAMPAIGN_NOBODY_MAY_RIDE"), -1,
                                                  "ERROR");
    scroll->Show(eligible, true);
    RoasterScreenItem::OnSuperstarItemSelected.Hear(this,
                                                    &UiCampaignSelectSuperstarScreen::SuperStarSelectedEventCallBack);
}

void UiCampaignSelectSuperstarScreen::SuperStarSelectedEventCallBack(const std::string& charId, RoasterScreenItem&) {
    if (!CampaignManager::Instance().m_selectedRace) return; // opened without a race, by a developer
    // Must be written before the screen changes, because the versus screen reads it as soon as it
    // is enabled.
    CampaignManager::Instance().m_selectedCharacter = charId;
    ScreenController::Instance->ShowScreen(eScreens::CampaignVsScreen);
}

bool UiCampaignSelectSuperstarScreen::OnBackKey() {
    UIScreen* versus = ScreenController::Instance->GetScreen(eScreens::CampaignVsScreen);
    // The exchange stands first so that the note is used up even when there is no versus screen.
    // The text itself does not matter, as the receiver only asks whether there is a value.
    if (std::exchange(m_customData_1, {}).has_value() && versus) versus->SetCustonData_1(std::string("EMPTY"));
    return false;
}
