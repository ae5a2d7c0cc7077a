/*
 * Carries the result of a campaign race from the finish line to a final answer of the server. Two
 * pieces of state drive it: m_raceId, the key under which the next race starts, and m_kept, the
 * end still to be settled; both have a copy in the preferences. Keep turns the first into the
 * second, Try sends it, and a final answer clears it. Send does this for the results screen,
 * SendKept before another race may start, and TryAgain on a timer; they share the flags that hold
 * back the timer.
 */
#include "CampaignEndSender.h"

#include "engine/core/TemplateFile.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ErrorHandler.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserData.h"
#include "game/campaign/CampaignManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/settings/UserReset.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;
namespace code = OzyX::ResopnseCode;

REGISTER_COMPONENT(CampaignEndSender)

namespace {

using Reply = GenericApiResponseClass<CampaignRaceEndApiResponseData>;
constexpr const char* StoredEnd = "UnsentCampaignEnd";
constexpr const char* StartedRace = "StartedCampaignRace";
constexpr double Pause = 10; // seconds between tries

// Is it the service's verdict on this race, which another try would not change?
bool IsFinal(int answer) {
    // The last test takes in every code between its two constants, so it depends on their numeric
    // order: a new code placed between them would also end the retries and drop the kept end.
    return answer == code::SUCCESS || answer == code::ERR_INVALID_FIELDS || answer == code::ERR_FORMAT_ERR ||
           answer == code::ERR_ELIGIBILITY_NOT_MATCHED ||
           (answer >= code::ERR_RACE_CONFIG_NOT_FOUND && answer <= code::ERR_NO_ACTIVE_RACE);
}

// Runs before the kept end is cleared and before the caller hears of success, so callers may read
// m_endRaceCampaign as soon as they are told.
void Apply(const Reply& reply) {
    GameManager& game = *GameManager::instance;
    game.m_endRaceCampaign = std::make_shared<const Reply>(reply);
    const auto& data = reply.m_data;
    // The old XP has to be noted before UpdateLocalData brings in the new scores, or the
    // difference that the race made is lost.
    game.previousXPCount = static_cast<float>(BackendDataManager::GetScores().XP);
    game.UpdateLocalData(data ? data->m_userData : std::nullopt, reply.m_otherUpdates);
    if (data && data->m_selectedChar) // unless a later repair was answered earlier
        game.ApplyItems({*data->m_selectedChar}, data->m_userData ? data->m_userData->as_of : 0);
}

// Is the race that the player is about to start the one that was won last? The map may not show that yet. A map with
// one race offers it again.
bool IsChosenRaceWon(CampaignChapterProgressionData progress) {
    // The chapter must match as well as the race, since the progress passed in may belong to
    // another chapter than the selected one. With a single race in the list the answer is no, so
    // that race can be ridden again.
    const CampaignManager& campaign = CampaignManager::Instance();
    return campaign.m_selectedRace && campaign.m_selectedDifficulty->size() > 1 &&
           progress.m_chapterId == campaign.m_selectedChapter->m_chapterId &&
           progress.GetDifficulty(campaign.m_selectedDifficultyType).last_won == campaign.m_selectedRace->m_raceId;
}

} // namespace

void CampaignEndSender::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    // The answer is combined with &=, so a listener that has already refused the reset is not
    // overruled here.
    UserReset::OnAsked.Add(this, [this](bool& mayReset) { mayReset &= !IsKeeping(); });
    GamePlayDataManager::OnCampaignRaceEnd.Add(this, [this](const GamePlayDataManager::CampaignEnd& end, bool& isSent) {
        // Tells whoever raised the event that the result has been taken over.
        isSent = true;
        Send(end.isWin, end.damage, end.onEnded, end.onFailed);
    });
    GameEventManager::Instance().CountDownStart.Add(this, &CampaignEndSender::OnCountDownStart);
    GameEventManager::Instance().PlayerGameOver.Add(this, &CampaignEndSender::OnPlayerGameOver);
    // A stored id means that the last session started a race which never reached its countdown. It
    // is used again for the next start; without one, the random id made with the object stays.
    m_raceId = Preferences::Get().GetText(StartedRace, m_raceId);
    // An end left from an earlier session comes back with m_isHeld false, so the timer may send it
    // without a results screen.
    m_kept = FromJson<KeptEnd>(Preferences::Get().GetText(StoredEnd));
}

// The first try comes after about 3.3 seconds, the later ones 10 seconds apart.
void CampaignEndSender::OnStart() { Invoke(&CampaignEndSender::TryAgain, Pause / 3, Pause); }

// An end without a player's id counts as the present player's. One with another id is neither sent
// nor reported, and the next Keep replaces it.
bool CampaignEndSender::IsKeeping() const {
    return m_kept && (m_kept->player.empty() || m_kept->player == OzyX::UserData::UserId());
}

// Saved at once, so that nothing is lost when the game is killed right after the race.
void CampaignEndSender::Store() const {
    // With nothing kept the entry is deleted, so that a settled end does not return at the next
    // start.
    if (m_kept) Preferences::Get().SetText(StoredEnd, ToJson(*m_kept));
    else Preferences::Get().Delete(StoredEnd);
    Preferences::Get().Save();
}

// Saved at once, so that the next start gives the energy back when the game is closed before the race has opened.
const std::string& CampaignEndSender::StoreRaceId() const {
    Preferences::Get().SetText(StartedRace, m_raceId);
    Preferences::Get().Save();
    return m_raceId;
}

std::string CampaignEndSender::TakeRaceId() {
    // Only the stored copy goes first; the id itself is handed out once and replaced by a fresh
    // one, so two races do not share it.
    Preferences::Get().Delete(StartedRace);
    return std::exchange(m_raceId, RandomKey(8));
}

void CampaignEndSender::OnCountDownStart() {
    // From the countdown on the race counts as opened. The id stays in m_raceId, because Keep
    // needs it at the finish; only the copy for the next session is removed.
    if (GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN)
        Preferences::Get().Delete(StartedRace);
}

void CampaignEndSender::OnPlayerGameOver() {
    const GamePlayDataManager& next = GamePlayDataManager::Instance();
    if (next.m_selectedGameMode != GAME_MODE::eCAMPAIGN) return;
    const AllVehicleManager& race = *AllVehicleManager::SharedInstance();
    const Vehicle& player = *race.m_playerVehicle;
    // Stops TryAgain from sending the end while the player is still on the way to the results.
    // Send or SendKept lifts it.
    m_isHeld = true;
    Keep(next.GetWinStatus(race.m_allVehicleHelper->GetFinalPlace(player)),
         static_cast<int>(player.VEHICLE_UPDATER->m_totalVehicleRepairDamageTaken));
}

void CampaignEndSender::Keep(bool isWin, int damage) {
    const CampaignManager& campaign = CampaignManager::Instance();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // Keep runs at the finish and again from Send. The second call finds the first one's end and
    // keeps its id while overwriting the values, so both describe the same race. Taking a new id
    // here each time would turn one race into two.
    if (!IsKeeping()) m_kept.emplace().id = TakeRaceId();
    m_kept->player = OzyX::UserData::UserId();
    m_kept->campaign_id = campaign.m_selectedCampaign ? campaign.m_selectedCampaign->m_campaign_id : "";
    // Nothing selected gives false for the two flags, and an unknown superstar gives a damage of 0
    // percent.
    m_kept->end = {isWin, campaign.m_selectedRace && campaign.m_selectedRace->m_isLastNode,
                   campaign.m_selectedChapter && campaign.m_selectedChapter->m_isLastChapter,
                   star ? star->ConvertBikeHealthToPercentValue(damage) : 0};
    Store();
}

void CampaignEndSender::LeaveRace() { OzyXManager::instance->Campaign_LeaveRace(TakeRaceId()); }

void CampaignEndSender::Send(bool isWin, int damage, const std::function<void()>& onEnded,
                             const std::function<void(int)>& onFailed) {
    // The end is stored before the request goes out, so a failed request leaves it for the timer.
    Keep(isWin, damage);
    m_isHeld = false;
    Try(true, [onEnded, onFailed](int answer) {
        if (answer == code::SUCCESS && onEnded) onEnded();
        // An answer that is not final opens no error message, but onFailed still hears of it. A
        // final refusal leads to both.
        if (answer != code::SUCCESS && IsFinal(answer)) // else it is kept, and the map says so
            ErrorHandler::HandleError({.code = answer}, "CampaignEndRace",
                                      ScreenController::Instance->GetCurrentScreenName());
        if (answer != code::SUCCESS && onFailed) onFailed(answer);
    });
}

// There are three outcomes: onSettled when the new race may start, onFailed when the old end is
// still open, or neither when the chosen race turns out to be won already.
void CampaignEndSender::SendKept(const std::function<void()>& onSettled, const std::function<void(int)>& onFailed) {
    const auto goOn = [onSettled](const CampaignChapterProgressionData* progress) {
        // Without progress to judge by, as after a final refusal, the new race goes ahead.
        if (!progress || !IsChosenRaceWon(*progress)) return onSettled();
        if (SceneController::GetCurrentScreen() == eScreens::CampaignVsScreen) // nobody wants to pay for it again
            SceneController::Instance->ShowScreen(eScreens::CampaignRaceViewScreen);
    };
    const CampaignManager& chosen = CampaignManager::Instance();
    if (!IsKeeping()) return goOn(chosen.GetProgression_Chapter(chosen.m_selectedChapter->m_chapterId).get());
    m_isHeld = false;
    // The campaign's id is copied into the callback, because m_kept is already empty when a final
    // answer arrives there.
    Try(false, [this, goOn, onFailed, campaign = m_kept->campaign_id](int answer) {
        TellLate(answer, campaign);
        if (!IsFinal(answer)) return onFailed(answer);
        // Reading m_data is possible here since Try reports success only after a reply with data
        // has been applied.
        goOn(answer == code::SUCCESS ? &GameManager::instance->m_endRaceCampaign->m_data->chapter_data : nullptr);
    });
}

// Needs a kept end, which it reads without a check. Every outcome passes through settle, which
// updates the flags and the store first and calls onAnswer last, so the callback sees the finished
// state and may start something new.
void CampaignEndSender::Try(bool isQuiet, const std::function<void(int)>& onAnswer) {
    m_isUnderWay = true;
    const auto settle = [this, onAnswer](int answer) {
        m_isUnderWay = false;
        m_isWaiting = !IsFinal(answer);
        if (!m_isWaiting) m_kept.reset(), Store();
        onAnswer(answer);
    };
    const auto onReply = [settle](const Reply& reply) {
        if (!reply.m_data) return settle(code::UN_EXPLAINED_LOCAL_ERROR); // the reply lacks its data
        Apply(reply);
        settle(code::SUCCESS);
    };
    // A failure that carries the success code is turned into an error. Otherwise settle would drop
    // the end as counted although no reply was applied.
    const auto onFail = [settle](int answer) {
        settle(answer == code::SUCCESS ? code::UN_EXPLAINED_LOCAL_ERROR : answer);
    };
    OzyXManager::instance->Campaign_EndRace(IfAlive(this, onReply), IfAlive(this, onFail), m_kept->end, m_kept->id,
                                            isQuiet);
}

void CampaignEndSender::TryAgain() {
    // Each condition only postpones: the end stays kept and the timer asks again at its next turn.
    if (!IsKeeping() || m_isHeld || m_isUnderWay || !GameManager::IsReadyForLateReply() ||
        !OzyX::NetworkVerifier::IsInternetAvailable())
        return;
    Try(true, [this, campaign = m_kept->campaign_id](int answer) { TellLate(answer, campaign); });
}

// The player's progression may have changed, too.
void CampaignEndSender::TellLate(int answer, const std::string& campaign) const {
    // Failed tries stay silent here, or the timer would show a message every 10 seconds while the
    // server is out of reach.
    if (!IsFinal(answer)) return;
    const bool isCounted = answer == code::SUCCESS;
    ToastMessage::ShowMessage(
        LocalizationUtility::GetTermValue(isCounted ? "RESULT_COUNTED_LATE" : "RESULT_NOT_COUNTED"),
        isCounted ? eToastTypes::POSITIVE : eToastTypes::WARNING);
    const auto take = [](const CampaignProgressionData& progression) {
        CampaignManager& campaigns = CampaignManager::Instance();
        campaigns.UpdateProgression_Campaign(progression);
        const auto selected = campaigns.m_selectedCampaign;
        if (selected && selected->m_campaign_id == progression.m_campaignId) { // its next act may be open now
            selected->AssignActStatus();
            campaigns.OnSelectCampaignDone.Raise(selected);
        }
        OnCountedLate.Raise();
    };
    // OnCountedLate is raised only after the fetched progression is in place, so its listeners can
    // read the new state. A refused end changes nothing and fetches nothing.
    if (isCounted) OzyXManager::instance->Campaign_GetCampaignProgress(take, {}, campaign);
}
