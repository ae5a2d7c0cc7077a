#include "GameLaunchManager.h"

#include "DataInitializer.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/partners/games/GPGSAdapter.h"
#include "game/partners/social/FBHandler.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/reports/VersionTraker.h"
#include "game/reports/senders/FireBaseAnalytics.h"
#include "game/reports/senders/KvAppsflyerManager.h"
#include "game/reports/senders/KvSingularManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;

REGISTER_COMPONENT(GameLaunchManager)

namespace {
constexpr double PatienceSeconds = 5; // without a network, before the player is told
constexpr double RetrySeconds = 3;
} // namespace

void GameLaunchManager::OnCreate() {
    OzyXManager::OnStaticDataDownloaded.Add(this, &GameLaunchManager::OnStaticDataDownloaded);
    OzyXManager::OnAuthenticateSuccess.Add(this, &GameLaunchManager::OnAuthenticateSuccess);
    OzyXManager::OnPlayerProfileDownloaded.Set(this, &GameLaunchManager::OnPlayerProfileDownloaded);
    OzyXManager::OnPlayerInventoryDownloaded.Set(this, &GameLaunchManager::OnPlayerInventoryDownloaded);
    ServerSidePlayerPref::pInstance().OnPlayerPrefComplete = IfAlive(this, [this] { OnServerPlayerPrefComplete(); });
}

void GameLaunchManager::OnStart() {
    StartRoutine(InitAllSDKs());
    StartRoutine(Launch());
}

Routine GameLaunchManager::InitAllSDKs() {
    co_await NextFrame();
    GPGSAdapter::Instance().Init();
    FBHandler::Instance().InitFB();
    FireBaseAnalytics::Instance();
    KvAppsflyerManager::Instance().TrackCustomEvent("GameLaunch");
    co_await EndOfFrame();
    KvSingularManager::Instance().SetCustomUserId();
}

Routine GameLaunchManager::Launch() {
    Invoke(&GameLaunchManager::ShowTimeOut, PatienceSeconds);
    co_await Until([] { return OzyX::NetworkVerifier::IsInternetAvailable(); });
    CancelInvoke(&GameLaunchManager::ShowTimeOut);
    PopupManager::Instance->RemoveInternetPopUp();
    GameManager::instance->m_gameState = eGameState::Launch;
    // During maintenance the player shall read of that, not of a failed login.
    co_await Until([] { return !DataInitializer::Instance || DataInitializer::Instance->m_isMasterDownloaded; });
    LogIn();
}

void GameLaunchManager::ShowTimeOut() { PopupManager::Instance->ShowNoInternetPopup(); }

// The popup has no buttons during start-up: it is removed when the server answers.
void GameLaunchManager::TryAgain(void (GameLaunchManager::*step)(), int code) {
    if (code == OzyX::ResopnseCode::ERR_SERVER_ERROR) PopupManager::Instance->ShowGenericApiFailError(true, code);
    else ShowTimeOut();
    Invoke(step, RetrySeconds);
}

void GameLaunchManager::LogIn() { OzyXManager::instance->Init(); }

void GameLaunchManager::AskForInventory() {
    OzyXManager::instance->GetPlayerAllInventory(
        IfAlive(this, [this](int code) { TryAgain(&GameLaunchManager::AskForInventory, code); }));
}

void GameLaunchManager::AskForProfile() {
    OzyXManager::instance->GetPlayerProfile(
        {}, IfAlive(this, [this](int code) { TryAgain(&GameLaunchManager::AskForProfile, code); }));
}

void GameLaunchManager::OnAuthenticateSuccess(const OzyX::AuthenticationResponse&, bool isSuccess) {
    if (!isSuccess) return TryAgain(&GameLaunchManager::LogIn);
    PopupManager::Instance->RemoveInternetPopUp();
    m_isAuthenticationDone = true;
    ServerSidePlayerPref::pInstance().Read();
    AskForInventory();
    OzyXManager::instance->LaodLeague();
    OzyXManager::instance->GetDailyRewards();
    StaticAndAuthenticationDone();
    PlayCrowdMusic();
}

void GameLaunchManager::PlayCrowdMusic() {
    SoundController& sound = *SoundController::pInstance();
    if (sound.m_SoundHelper.IsBgMusicPlaying(BGMusicType::CrowdBgMusic)) return;
    sound.m_SoundHelper.PlayBgSFX(BGMusicType::CrowdBgMusic, sound.m_commonAudioEvents.Crowd_Loop);
    sound.m_SoundHelper.SetBgMusicLogic(BGMusicType::CrowdBgMusic, "Crowd Parameter", 1);
}

void GameLaunchManager::OnStaticDataDownloaded() {
    for (const auto& manager : m_afterStaticData) manager->SetActive(true);
    m_isStaticDataDone = true;
    StaticDependantProgressionAPI();
    StaticAndAuthenticationDone();
}

void GameLaunchManager::OnPlayerInventoryDownloaded() {
    PopupManager::Instance->RemoveInternetPopUp();
    m_isProgressionDone = true;
    StaticDependantProgressionAPI();
}

void GameLaunchManager::OnServerPlayerPrefComplete() {
    m_isServerPlayerPrefDone = true;
    ServerSidePlayerPref::pInstance().OnPlayerPrefComplete = nullptr;
    VersionTraker::pInstance().Init();
    AnalyticsHandlerHelper::Splash_Screen(VersionTraker::pInstance().pIsFirstLaunch);
    AnalyticsHandlerHelper::Device_Details();
    StaticDependantProgressionAPI();
}

void GameLaunchManager::StaticAndAuthenticationDone() {
    if (!m_isStaticDataDone || !m_isAuthenticationDone || std::exchange(m_hasAskedForProfile, true)) return;
    if (m_raceChestManager) m_raceChestManager->SetActive(true);
    AskForProfile();
}

void GameLaunchManager::StaticDependantProgressionAPI() {
    if (!m_isStaticDataDone || !m_isProgressionDone || !m_isServerPlayerPrefDone) return;
    if (std::exchange(m_hasBuiltRoster, true)) return;
    CharacterManager::Instance().Init();
    OzyXManager::instance->SetSeasonData();
    AnalyticsHandlerHelper::OS_Update();
}

// Only the first reply ends the start-up.
void GameLaunchManager::OnPlayerProfileDownloaded() {
    OzyXManager::OnPlayerProfileDownloaded.Clear();
    PopupManager::Instance->RemoveInternetPopUp();
    StartRoutine(Finish());
}

// Loading the menu ends this scene and its requests: without the roster by then, the menu would never get its
// superstars. The tutorial also needs its race, which may come late.
Routine GameLaunchManager::Finish() {
    co_await Until([this] { return m_hasBuiltRoster; });
    FTUEManager::Instance->RewindForEverybody();
    co_await Until([] { return FTUEManager::Instance->m_ftueMatchMaking || !FTUEManager::Instance->IsPending(); });
    PopupManager::Instance->RemoveInternetPopUp();
    LoadMainMenu();
    StaminaDataManager::Instance().UpdateStamina(
        BackendDataManager::instance->playerProfileData.data.inventory.stamina);
}

void GameLaunchManager::LoadMainMenu() {
    FTUEManager& tutorial = *FTUEManager::Instance;
    GameManager::instance->m_gameState = eGameState::Menu_1; // from here on errors can be closed
    if (tutorial.IsPending()) {
        tutorial.Init();
    } else {
        AnalyticsHandlerHelper::User_Login("Existing", BackendDataManager::instance->playerProfileData.data.username);
        SceneController::Instance->LoadScene(eScenes::MainMenu, eScreens::HomeScreen);
    }
    AnalyticsHandlerHelper::Ingame_Loading_Screen(true);
    AnalyticsHandlerHelper::User_Profile();
    AnalyticsHandlerHelper::User_Profile_Racemode_Info();
}
