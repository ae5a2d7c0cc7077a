/*
 * Logs a run of the game from launch to end, changes since the last run, the device and the
 * player, and the screens, buttons and popups on the way. Values come from the caller or are read
 * from the managers at the time of the call, and LogEvent adds the common state. A value is known
 * by its position, so an empty string holds the place of one that isn't given. App_Clear_Data and
 * OS_Update also keep marks in the device's preferences, which decide whether their event is sent.
 */
#include "Values.h"
#include "engine/network/Http.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/progression/CharacterManager.h"
#include "game/reports/VersionTraker.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;
using OzyX::AnalyticsHandler::EventType;

// ---- The run

void AnalyticsHandlerHelper::Game_First_Open(const std::string& userType, bool preRegisteredUser,
                                             AnalyticsCommonData* commonData) {
    LogEvent(EventType::Game_First_Open, Values(userType, preRegisteredUser), commonData);
}

void AnalyticsHandlerHelper::Game_Launch(bool isFirstLaunch, AnalyticsCommonData* commonData) {
    // The time is read here through GetCurrentTime, while the pause and session events are given
    // theirs by the caller.
    LogEvent(EventType::Game_Launch, Values(GetCurrentTime(), isFirstLaunch), commonData);
}

void AnalyticsHandlerHelper::Splash_Screen(bool isFirstLaunch, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Splash_Screen, Values(GetCurrentTime(), isFirstLaunch), commonData);
}

void AnalyticsHandlerHelper::App_Pause_Status(bool status, const std::string& actionTime,
                                              AnalyticsCommonData* commonData) {
    // The screen is the one current during this call, so a call made after a change of scene names
    // the new screen.
    LogEvent(EventType::App_Pause_Status, Values(status, actionTime, CurrentScreenName()), commonData);
}

void AnalyticsHandlerHelper::App_Kill(bool isInBackground, eScreens screens, AnalyticsCommonData* commonData) {
    // The screen comes from the caller and stands first, unlike in the pause and session events,
    // which read it themselves and put it last.
    LogEvent(EventType::App_Kill, Values(screens, isInBackground), commonData);
}

void AnalyticsHandlerHelper::Session_End(bool status, const std::string& actionTime, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Session_End, Values(status, actionTime, CurrentScreenName()), commonData);
}

void AnalyticsHandlerHelper::Interrupt_Details(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Interrupt_Details, {}, commonData);
}

void AnalyticsHandlerHelper::App_Remove(AnalyticsCommonData* commonData) {
    LogEvent(EventType::App_Remove, {}, commonData);
}

// ---- What has changed since the last run

// The first launch leaves a mark on the device. If it is missing later, the player has wiped the game's data.
void AnalyticsHandlerHelper::App_Clear_Data(AnalyticsCommonData* commonData) {
    if (Preferences::Get().Has(APP_DATA_CLEAR_KEY)) return;
    // Set before the check for a first launch, so that launch leaves the mark without an event and
    // later runs return above. After a wipe the mark is missing again: it is set anew and the
    // event goes out once.
    Preferences::Get().SetInt(APP_DATA_CLEAR_KEY, 3);
    // Asking for the instance makes it look at the versions if it hasn't yet, so the server-side
    // preferences should be in before this method is called.
    if (VersionTraker::pInstance().pIsFirstLaunch) return;
    const auto& data = BackendDataManager::instance;
    // The empty string keeps the username in third place. Without backend data the name is empty
    // too, but the event is still logged.
    LogEvent(EventType::App_Clear_Data, Values(true, "", data ? data->playerProfileData.data.username : ""),
             commonData);
}

void AnalyticsHandlerHelper::App_Update(const std::string& oldVersion, const std::string& newVersion,
                                        AnalyticsCommonData* commonData) {
    // Any value of the flag other than 1 is reported as an update that wasn't forced.
    const bool wasForced = ServerSidePlayerPref::pInstance().GetInt(APP_FORCE_UPDATE_FLAG) == 1;
    LogEvent(EventType::App_Update, Values(oldVersion, newVersion, wasForced), commonData);
}

// Kept on the device: an account that is played on two would seem to change its system with each launch.
void AnalyticsHandlerHelper::OS_Update(AnalyticsCommonData* commonData) {
    Preferences& preferences = Preferences::Get();
    // The stored version is copied before its key is overwritten, so that it can be saved as the
    // previous one further down.
    const std::string known = preferences.GetText(CURR_OS_VERSION_KEY), &now = GetDevice().system;
    if (known == now) return;
    preferences.SetText(CURR_OS_VERSION_KEY, now);
    // With nothing stored there is no earlier system to compare with, so the present one is just
    // remembered. After a change from A to B the keys hold B as current and A as previous, and one
    // event is sent; the next launch finds B and returns early.
    if (known.empty()) return;
    preferences.SetText(PREV_OS_VERSION_KEY, known);
    LogEvent(EventType::OS_Update, {}, commonData);
}

// ---- The device and the player

namespace {

// The network is judged by the way to the host in OzyXSetting. Any kind other than the two named
// counts as no connection.
std::string WriteNetwork() {
    switch (GetNetworkKind(OzyX::OzyXSetting::Host())) {
    case NetworkKind::Carrier: return "CarrierData";
    case NetworkKind::Lan: return "LocalAreaNetwork";
    default: return "NoConnectivity";
    }
}

// Gives an empty text before there is a GameManager, or if no superstar is found for the selected
// id.
std::string SelectedSuperstar() {
    const auto& game = GameManager::instance;
    const auto superstar = game ? CharacterManager::Instance().GetMySuperStar(game->currentSelectedCharId) : nullptr;
    return superstar ? superstar->m_item_code : "";
}

} // namespace

void AnalyticsHandlerHelper::Device_Details(AnalyticsCommonData* commonData) {
    const Device& device = GetDevice();
    // Lowercase is for the event alone: OS_Update stores and compares the system's name as the
    // device gives it.
    LogEvent(EventType::Device_Details,
             Values(device.type, device.name, device.model, device.memoryMegabytes, device.systemFamily,
                    Lower(device.system), Lower(device.graphics), WriteNetwork()),
             commonData);
}

void AnalyticsHandlerHelper::User_Login(const std::string& User_Type, const std::string& User_Profile_Name,
                                        AnalyticsCommonData* commonData) {
    // The empty strings hold places 1 and 3 to 6, which keeps the type in the second place and the
    // profile name in the seventh.
    LogEvent(EventType::User_Login, Values("", User_Type, "", "", "", "", User_Profile_Name), commonData);
}

void AnalyticsHandlerHelper::User_Profile(AnalyticsCommonData* commonData) {
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    // A whole percentage, rounded down: 2 wins in 3 matches give 200 / 3, so 66. Multiplying first
    // keeps integer division from cutting the ratio to 0, and the check avoids dividing by zero
    // before the first match.
    const int wins = scores.TOTAL_MATCH > 0 ? scores.TOTAL_WIN * 100 / scores.TOTAL_MATCH : 0;
    LogEvent(EventType::User_Profile,
             Values(SeasonManager::Instance().m_seasonId, scores.FIRST_RANK, scores.TOTAL_MATCH, scores.TOTAL_KNOCKOUT,
                    wins, scores.BEST_WIN_STREAK, scores.SUPERSTARS_UNLOCKED, SelectedSuperstar()),
             commonData);
}

void AnalyticsHandlerHelper::User_Profile_Racemode_Info(AnalyticsCommonData* commonData) {
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    // Logs one event for each mode, so a single call to this method sends four. Season and mode
    // take the first two places and the figures follow in a fixed order, with empty strings for
    // those a mode doesn't have. Vaultrun's cash is the fifth figure and so lands in place 7.
    const auto tell = [commonData](const char* mode, const auto&... figures) {
        LogEvent(EventType::User_Profile_Racemode_Info, Values(SeasonManager::Instance().m_seasonId, mode, figures...),
                 commonData);
    };
    // Damage dealt and taken, opponents knocked out, seconds survived, money.
    tell("brawl_sprint", scores.RACING_BRAWL_DAMAGE_DEALT, scores.RACING_BRAWL_DAMAGE_TAKEN, scores.RACING_BRAWL_KOS);
    tell("Bleedingedge", "", "", scores.BLEEDINGEDGE_KOS, scores.BLEEDINGEDGE_SURVIVAL_TIME);
    tell("Lastmanstanding", scores.LASTMANSTANDING_DAMAGE_DEALT, scores.LASTMANSTANDING_DAMAGE_TAKEN, "",
         scores.LASTMANSTANDING_SURVIVAL_TIME);
    tell("Vaultrun", "", "", "", "", scores.VAULTRUN_CASH);
}

// ---- Where the player goes

namespace {

std::string PreviousScreenName() {
    const eScreens previous = SceneController::pPreviousScreen();
    // No previous screen means that the player has come straight from the splash screen.
    // Home_Screen uses the same test for its flag.
    return previous == eScreens::None ? "SplashScreen" : ToName(previous);
}

std::string WriteStrongest() {
    const auto superstar = CharacterManager::Instance().GetMaxSuperStar();
    return superstar ? Parts(Summary(*superstar), superstar->m_quality_level) : "";
}

std::string WriteSeason() {
    const auto& data = BackendDataManager::instance;
    // Backend data can be there before the season's progress is, so both are checked. Until then
    // the whole text is empty, without even the season's id.
    if (!data || !data->usersSeasonProgression) return "";
    const FetchUsersSeasonProgressionData& season = data->usersSeasonProgression->data;
    return Parts(SeasonManager::Instance().m_seasonId, season.day, season.milestone_details.current_milestone);
}

std::string WriteLeague() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    return Parts(league.m_myLeagueTier.id, league.GetCurrentTierName());
}

std::string WriteKeys() {
    std::string text;
    const auto& cases = RaceChestManager::Instance;
    // The counts belong to the player, so nothing is written until his list has been loaded.
    if (!cases || !cases->IsUserListLoaded()) return text;
    // Each MANUAL chest adds its name and keys followed by a bar, the last one included, so the
    // text ends in a bar unless it is empty.
    for (const Chest& chest : cases->GetAllChests())
        if (chest.boxType == ChestOpenType::MANUAL) text += Parts(chest.chestName, chest.GetCurrentKeys()) + '|';
    return text;
}

} // namespace

void AnalyticsHandlerHelper::Ingame_Loading_Screen(bool isFromSplash, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Ingame_Loading_Screen, Values(GetCurrentTime(), isFromSplash, PreviousScreenName()),
             commonData);
}

void AnalyticsHandlerHelper::Home_Screen(AnalyticsCommonData* commonData) {
    const bool isFromSplash = SceneController::pPreviousScreen() == eScreens::None;
    // Four empty strings hold places 7 to 10, which puts the trophies in place 11. That is the
    // last one before the common state, so a further value would overwrite what CommonParam writes
    // in place 12.
    LogEvent(EventType::Home_Screen,
             Values(GetCurrentTime(), Parts(isFromSplash, PreviousScreenName()), WriteStrongest(), WriteSeason(),
                    WriteLeague(), WriteKeys(), "", "", "", "", BackendDataManager::GetScores().TROPHY),
             commonData);
}

void AnalyticsHandlerHelper::Screen_Vistit(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Screen_Vistit, Values(CurrentScreenName()), commonData);
}

void AnalyticsHandlerHelper::Button_Clicked(const std::string& button_Name, AnalyticsCommonData* commonData) {
    // The screen is read during this call, so a click should be logged before its action changes
    // the scene.
    LogEvent(EventType::Button_Clicked, Values(CurrentScreenName(), button_Name), commonData);
}

void AnalyticsHandlerHelper::Popup_Action(const std::string& popupName, const std::string& screenName,
                                          const std::string& actionType, AnalyticsCommonData* commonData,
                                          const std::string& errorCode, const std::string& callingApi) {
    // The error code and the calling API are the last parameters of the method, behind commonData,
    // but they go into places 4 and 5 of the event.
    LogEvent(EventType::Popup_Action, Values(popupName, screenName, actionType, errorCode, callingApi), commonData);
}

void AnalyticsHandlerHelper::Pay_Wall(const std::string& currencyNameAndAmount, AnalyticsCommonData* commonData) {
    // Currency and amount arrive as one finished text and share the second place.
    LogEvent(EventType::Pay_Wall, Values(CurrentScreenName(), currencyNameAndAmount), commonData);
}

void AnalyticsHandlerHelper::Admin_Message(const std::string& sourceName, const std::string& MsgAction,
                                           const std::string& MsgType, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Admin_Message, Values(sourceName, MsgAction, MsgType), commonData);
}
