/*
 * Fills the card from the race selected in CampaignManager, which must be set before Init runs.
 * Init writes the texts and the two reward rows, then ShowOpponents fits the list of faces to the
 * number of opponents. Since the card is reused, each part is set or hidden anew at every showing.
 */
#include "CampaignRaceInfoPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/FirstSteps.h"
#include "game/campaign/CampaignManager.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/lobby/RaceModeSign.h"
#include "game/records/RaceMode.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"

using namespace engine;

REGISTER_COMPONENT(CampaignRaceInfoPopup)

namespace {

std::string Say(const std::string& term) { return LocalizationUtility::GetTermValue(term); }

// In the campaign only the first place wins.
std::string FindObjective(RACE_MODE mode) {
    // Other modes build their term from the mode's name, so renaming a mode also changes the text
    // that is looked up.
    return mode == RACE_MODE::eRACING_BRAWL ? Say("CAMPAIGN_OBJECTIVE_BRAWL")
                                            : Say("Info_Race_Mode_" + ToName(mode) + "_Objective");
}

} // namespace

void CampaignRaceInfoPopup::Init() {
    const CampaignManager& campaign = CampaignManager::Instance();
    const CampaignRaceData& race = *campaign.m_selectedRace;
    const RACE_MODE mode = Utilities::GetRaceMode(race.m_raceMode);
    m_raceModeSmallImage->Show(mode);
    m_raceModeText->SetTerm(race.m_raceMode);
    // For chapter 3 this gives the chapter word, "3, ", the race's name and then the difficulty in
    // yellow brackets.
    m_raceInfoText->SetText(Say("KEY_CAMPAIGN_CHAPTER") + " " + std::to_string(campaign.m_selectedChapterNumber) +
                            ", " + Say(race.m_raceName) + " <color=yellow>(" +
                            Say("KEY_DIFFICULTY_" + ToName(campaign.m_selectedDifficultyType)) + ")</color>");
    m_ObjectiveText->SetText(FindObjective(mode));

    std::vector<ShownReward> firstWin = ListRewards(race.m_rewards.m_oneTimeRewards);
    // XP is added behind the listed rewards, so the row for the first win has at least this one
    // entry.
    firstWin.push_back({"XP", race.m_rewards.m_xpReward, TextureTypes::Score});
    m_oneTimeRewardContainer->Show(firstWin);
    const std::vector<ShownReward> everyWin = ListRewards(race.m_rewards.m_possibleRewards);
    // The whole block is switched, so that no heading stands above an empty row.
    m_possibleRewards->SetActive(!everyWin.empty());
    m_possibleRewardContainer->Show(everyWin);
    ShowOpponents();
}

void CampaignRaceInfoPopup::ShowOpponents() {
    const auto& opponents = CampaignManager::Instance().m_selectedRace->opponents;
    // The first child serves as the pattern and must exist. With one child and three opponents,
    // two copies are made.
    Object& list = *m_opponentContainer;
    while (list.GetChildCount() < opponents.size()) GetWorld().Copy(list.GetChild(0), &list);
    // Surplus entries from an earlier race are hidden and kept for later. With five entries and
    // three opponents, those at 3 and 4 go dark, and the second check keeps them from reading past
    // the opponents.
    for (std::size_t i = 0; i < list.GetChildCount(); ++i) {
        list.GetChild(i).SetActive(i < opponents.size());
        if (i < opponents.size())
            AssetDataManager::GetSprite(opponents[i].item_id, TextureTypes::CharacterIcons)
                .ShowIn(*list.GetChild(i).Find("Face"));
    }
}

void CampaignRaceInfoPopup::ContinueButtonClicked() {
    ReportFirstStep("Click_Continue_Race1", "is_FTUE_EVENT_Click_Continue_Race1_Fired");
    ButtonPressInvoke(1);
}
