#include "UiSearchingPlayersScreen.h"

#include "MatchMakingScreenItem.h"
#include "engine/core/Maths.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/MatchMakingData.h"
#include "game/progression/CharacterManager.h"
#include "game/records/StartRace.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;

REGISTER_COMPONENT(UiSearchingPlayersScreen)

namespace {

constexpr double Patience = 10, DataPatience = 4, LastLook = 2; // seconds
constexpr float QuickestCard = 0.4f, SlowestCard = 1;

} // namespace

void UiSearchingPlayersScreen::OnEnable() {
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::MainMenu); // "Race again" leads here
    ++m_visit;
    m_secondsToGo = Patience;
    m_isStarting = m_waitOnError = false;
    Unlock();
    ShowRace();
    StartRoutine(Init());
}

void UiSearchingPlayersScreen::OnDisable() {
    ++m_visit;
    GetWorld().DestroyChildren(*m_cardHolder);
}

void UiSearchingPlayersScreen::ShowRace() {
    const GamePlayDataManager& next = GamePlayDataManager::Instance();
    selectedPlayerData->GetObject().SetActive(false);
    if (next.m_currentRaceType) {
        m_modeTitle->SetTerm(next.m_currentRaceType->m_race_mode);
        m_modeDescription->SetTerm(next.m_currentRaceType->m_description);
    }
    if (next.m_currentTrackData) m_trackName->SetTerm(next.m_currentTrackData->track_loc_name);
}

Routine UiSearchingPlayersScreen::Init() {
    m_isMatchmakingInitDone = false;
    const double start = GetWorld().m_time;
    const GamePlayDataManager& next = GamePlayDataManager::Instance();
    co_await Until([this, &next, start] { return next.m_matchMakingData || GetWorld().m_time - start > DataPatience; });
    const std::shared_ptr<const MatchMakingData> match = next.m_matchMakingData;
    if (!match || match->m_allPlayers.empty()) co_return; // the countdown runs out

    AnalyticsHandlerHelper::Race_Match_Making(0);
    selectedPlayerData->GetObject().SetActive(true);
    selectedPlayerData->Init(match->m_allPlayers.front());
    for (std::size_t i = 1; i < match->m_allPlayers.size(); ++i) {
        co_await Seconds(Random::Range(QuickestCard, SlowestCard));
        const Object* card = GetWorld().Instantiate(FindTemplate("Prefabs/MatchCard"), m_cardHolder);
        card->Get<MatchMakingScreenItem>()->Init(match->m_allPlayers[i]);
    }
    RaceStartAPIInvoke(*match);
    co_await Seconds(LastLook);
    m_isMatchmakingInitDone = true;
}

// From here on there is no way back: the superstar pays for the race.
void UiSearchingPlayersScreen::RaceStartAPIInvoke(const MatchMakingData& match) {
    m_cancelButton->SetInteractable(false);
    m_ignoreDeviceBackKey = true;
    if (FTUEManager::IsTutorialOn()) {
        m_waitOnError = true;
        StartRoutine(GoToRace());
        return AnalyticsHandlerHelper::Race_Start();
    }
    RaceStartUserList opponents;
    for (const MatchedPlayersData& racer : match.m_allPlayers)
        if (racer.m_id != BackendDataManager::instance->playerProfileData.data.id)
            opponents.users.push_back(racer.m_id);
    m_isStarting = true;
    const auto isHere = [this, visit = m_visit] { return visit == m_visit && !m_waitOnError; };
    const auto onStarted = [this, isHere](const StartRace& reply) {
        if (isHere()) OnRaceStartAPISuccess(reply);
    };
    const auto onRefused = [this, isHere](int code) {
        if (isHere()) OnRaceStartAPIFail(code);
    };
    OzyXManager::instance->StartRace(IfAlive(this, onStarted), IfAlive(this, onRefused),
                                     GamePlayDataManager::Instance().m_currentRaceType->m_id, opponents);
}

void UiSearchingPlayersScreen::OnRaceStartAPISuccess(const StartRace& reply) {
    CharacterManager::Instance().UpdateMySuperstar(reply.data.updated_items, false);
    GameManager::instance->m_startRace = std::make_shared<const StartRace>(reply);
    m_waitOnError = true;
    m_countdown->SetTerm("KEY_RACE_ON");
    StartRoutine(GoToRace());
    AnalyticsHandlerHelper::Race_Start();
}

void UiSearchingPlayersScreen::OnRaceStartAPIFail(int code) {
    m_waitOnError = true;
    StopAllRoutines();
    Unlock();
    if (code == OzyX::ResopnseCode::ERR_INSUFFICIENT_STAMINA)
        ScreenController::Instance->ShowScreen(eScreens::SuperstarSelectScreen);
    else GoBack();
}

Routine UiSearchingPlayersScreen::GoToRace() {
    co_await Until([this] { return m_isMatchmakingInitDone; });
    GameManager::instance->GoToInGame();
    AnalyticsHandlerHelper::Ingame_Loading_Screen(false);
}

void UiSearchingPlayersScreen::OnFrame() {
    if (m_waitOnError) return;
    m_secondsToGo -= GetWorld().m_frameSeconds;
    m_countdown->SetText(LocalizationUtility::GetTermValue("Starting in") + " " +
                         std::to_string(static_cast<int>(std::max(m_secondsToGo, 0.0))));
    if (m_secondsToGo < 0 && !m_isStarting) GiveUp(); // a request that is under way has a time-out of its own
}

void UiSearchingPlayersScreen::GiveUp() {
    StopAllRoutines();
    m_waitOnError = true;
    Unlock();
    PopupManager::Instance->ShowGenericApiFailError(false, 0);
    GoBack();
}

void UiSearchingPlayersScreen::Unlock() {
    m_cancelButton->SetInteractable(true);
    m_ignoreDeviceBackKey = false;
}

// Not through BackKeyHandler, which would close the popup that tells why.
void UiSearchingPlayersScreen::GoBack() { ScreenController::Instance->OnBackKey(); }

void UiSearchingPlayersScreen::CancelButtonPressed() { BackKeyHandler::Instance->HandleBackKey(); }
