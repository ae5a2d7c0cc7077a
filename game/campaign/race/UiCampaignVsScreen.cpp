/*
 * Prepares the line-up of the selected campaign race and starts the race. OnEnable has the racers
 * built first, and the cards and the power meter then read them from GamePlayDataManager. A click
 * on the race button passes the checks of bike and energy, has the previous race's end settled by
 * CampaignEndSender, and only then asks the server to start. Answers can arrive after the screen
 * has been left, so each callback checks whether it still belongs to the present showing.
 */
#include "UiCampaignVsScreen.h"

#include "CampaignEndSender.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Tween.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/analytics/FirstSteps.h"
#include "game/backend/OzyXManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/leagues/multiplayer/MatchMakingScreenItem.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiCampaignVsScreen)

namespace {

const CampaignRaceData& Race() { return *CampaignManager::Instance().m_selectedRace; }
// The player comes first and the opponents follow. Valid only after ConstructInGameDataForCampaign
// has filled the match data.
const std::vector<MatchedPlayersData>& Racers() {
    return GamePlayDataManager::Instance().m_matchMakingData->m_allPlayers;
}

// Four opponents stand two by two; three, or five and more, stand in rows of three.
int FindColumns(std::size_t opponents) { return opponents == 1 ? 1 : opponents == 2 || opponents == 4 ? 2 : 3; }

// For answers: the player may have gone elsewhere meanwhile.
template <class Callback>
auto IfShown(UIScreen& screen, Callback callback) {
    // The life is taken when the request is made, so an answer to an earlier showing is dropped
    // even if the screen is open again.
    return [life = screen.GetActiveLife(), callback](const auto&... answer) {
        if (life.IsAlive()) callback(answer...);
    };
}

} // namespace

void UiCampaignVsScreen::OnEnable() {
    // Has to come before anything that calls Race(), which reads the selection without a check.
    if (!CampaignManager::Instance().m_selectedRace) { // opened without a race, by a developer
        m_raceButton->SetInteractable(false);
        return m_workshop->SetActive(false);
    }
    std::string& superstar = GameManager::instance->currentSelectedCharId;
    superstar = CampaignManager::Instance().m_selectedCharacter;
    // The exchange comes first in the condition, so the note is cleared even when the superstar is
    // missing as well, and does not blank the next showing.
    m_blankInit = std::exchange(m_customData_1, {}).has_value() || superstar.empty(); // e.g. back from the store
    // Everything below reads Racers(), so this must come first. ShowOpponents must also precede
    // SetPowerMeter, which divides by the strength found there.
    GamePlayDataManager::Instance().ConstructInGameDataForCampaign(
        Race(), CharacterManager::Instance().GetMySuperStar(superstar));
    selectedGameModeTitle->SetTerm(Race().m_raceMode);
    selectedTrackName->SetTerm(Race().m_trackDetails.track_loc_name);
    m_requiredCampaignEnergy->SetText(std::to_string(Race().m_energy_cost));
    ShowPlayer();
    ShowOpponents();
    SetPowerMeter();
    m_raceButton->SetInteractable(!m_blankInit);
}

void UiCampaignVsScreen::ShowPlayer() {
    m_workshop->SetActive(!m_blankInit);
    // Returns before the player's superstar is touched, as there may be none.
    if (m_blankInit) return selectedPlayerData->InitBlank(false);
    selectedPlayerData->Init(Racers().front(), true);
    m_upgrade->SetActive(!Racers().front().m_superStar->IsAtItsBest());
}

void UiCampaignVsScreen::ShowOpponents() {
    // The player is taken off the count. The list must therefore hold at least the player, or the
    // unsigned result would wrap round to a huge number.
    const std::size_t count = Racers().size() - 1;
    Object& list = m_OpponentsHolder->GetObject();
    m_OpponentsHolder->m_columns = FindColumns(count);
    m_recommendedPowerValue = 0;
    while (list.GetChildCount() < count) GetWorld().Copy(list.GetChild(0), &list);
    for (std::size_t i = 0; i < list.GetChildCount(); ++i) {
        list.GetChild(i).SetActive(i < count);
        if (i >= count) continue;
        // Card 0 belongs to racer 1, because racer 0 is the player.
        const MatchedPlayersData& opponent = Racers()[i + 1];
        auto* card = list.GetChild(i).GetInChildren<MatchMakingScreenItem>();
        // Only the first opponent of a chapter's last race gets the mark.
        card->Init(opponent, false, i == 0 && Race().m_isLastNode);
        if (count == 1) card->SetScale(m_singleOpponentProfileScale);
        // The strongest sets the measure, not the sum: opponents of 900, 1200 and 1100 give 1200.
        m_recommendedPowerValue = std::max(m_recommendedPowerValue, opponent.m_superStar->GetCurrentPower());
    }
    m_recommendedPower->SetText(Number(m_recommendedPowerValue, "#,##0"));
}

// Upright where both are equally strong, at the end where the player is twice as strong.
void UiCampaignVsScreen::SetPowerMeter() {
    constexpr float Most = 80, Seconds = 3, Even = 0.05f;
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    float ratio = 0;
    // The test for a positive strength also prevents a division by zero. A ratio left at 0 hides
    // the verdict and sends the needle to its lowest end.
    if (!m_blankInit && star && m_recommendedPowerValue > 0)
        ratio = static_cast<float>(star->GetCurrentPower()) / static_cast<float>(m_recommendedPowerValue);
    m_verdict->GetObject().SetActive(ratio > 0);
    // The verdict allows 5 percent either way: 1230 against 1200 gives 1.025 and still counts as
    // even.
    m_verdict->SetTerm(ratio < 1 - Even ? "POWER_WEAKER" : ratio > 1 + Even ? "POWER_STRONGER" : "POWER_EVEN");
    Object& needle = m_arrowTrans->GetObject();
    // A swing still running from the last showing would go on writing the angle, so it is stopped
    // before the reset.
    Tween::Cancel(needle);
    m_arrowTrans->m_angle = 0;
    // With 900 against 1200 the ratio is 0.75 and the needle goes to 80 * 0.75 - 80 = -20. Twice
    // the strength gives 80, and anything above is held there.
    Tween::RotateZ(needle, Most * std::clamp(ratio, 0.0f, 2.0f) - Most, Seconds, {.ease = Ease::OutBounce});
}

void UiCampaignVsScreen::OnClick_Race() {
    const auto& star = Racers().front().m_superStar;
    // A worn bike ends the click before it is counted as a race click and before energy is looked
    // at.
    if (BikeRepairPopup::IsTooWorn(*star)) return BikeRepairPopup::Show(star, "Ingame");
    AnalyticsHandlerHelper::Button_Clicked("Race");
    ReportFirstStep("Click_Race", "is_FTUE_EVENT_Click_Race_Fired");
    // Exactly enough energy will do: a cost of 5 can be paid with 5.
    if (CampaignManager::CampaignEnergy() >= Race().m_energy_cost) return RaceStartAPIInvoke();
    PopupManager::Instance->ShowToClose(ePopupName::CampaignEnergyPopup, true);
}

void UiCampaignVsScreen::SetStarting(bool isOn) {
    m_startRaceProcess = isOn;
    m_raceButton->SetInteractable(!isOn);
}

// One end is kept at a time, so that of the last race must be settled first.
void UiCampaignVsScreen::RaceStartAPIInvoke() {
    if (m_startRaceProcess) return;
    // Set before the call, because SendKept can call back at once when no end is kept. If it leads
    // back to the map instead, OnDisable clears the flag.
    SetStarting(true);
    CampaignEndSender::Instance->SendKept(IfShown(*this, [this] { StartRace(); }),
                                          IfShown(*this, [this](int) { SetStarting(false); }));
}

// Whoever leaves before the answer gets the energy back.
void UiCampaignVsScreen::StartRace() {
    const CampaignManager& campaign = CampaignManager::Instance();
    // Three cases: an old answer while a newer start is under way is ignored, an answer to a
    // screen that was left gives the race up, and otherwise the race opens.
    const auto onStarted = [this, shown = GetActiveLife()](const CampaignRaceSartApiResponseData&) {
        if (!shown.IsAlive() && m_startRaceProcess) return; // the newer start gives it back, or has opened its race
        if (!shown.IsAlive() || SceneController::GetCurrentScreen() != eScreens::CampaignVsScreen)
            return CampaignEndSender::Instance->LeaveRace();
        AnalyticsHandlerHelper::Race_Start();
        GameManager::instance->GoToInGame();
    };
    OzyXManager::instance->Campaign_StartRace(
        IfAlive(this, onStarted), IfShown(*this, [this](int) { SetStarting(false); }),
        campaign.m_selectedCampaign->m_campaign_id, campaign.m_selectedAct->m_act_id,
        campaign.m_selectedChapter->m_chapterId, std::to_string(Race().m_raceId),
        Lower(ToName(campaign.m_selectedDifficultyType)), GameManager::instance->currentSelectedCharId,
        CampaignEndSender::Instance->StoreRaceId());
}
