/*
 * Replays the requests of the game's start and keeps the parsed replies in public members.
 * GetMasterConfig reads the master file, asks for the files that it names, and then logs in; a
 * successful login starts the loading of the leagues. ParceData decides by a file's name which
 * table it fills. Files go through GetFile and events through Ask, and both pass the reply's text
 * to a function given by the caller.
 */
#include "ParseUtility.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/EventRequest.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;
using NewMasterConfig::ParseUtility;

REGISTER_COMPONENT(ParseUtility)

namespace NewMasterConfig {

namespace {
// Keeps the old record if the text cannot be read.
template <class T>
void Read(const std::string& json, T& record) {
    // The type to parse is deduced from the record, so the member that a caller passes also
    // decides which format is expected.
    std::string error;
    if (auto read = FromJson<T>(json, &error)) record = *std::move(read);
    else LogError("A reply cannot be read: " + error);
}
} // namespace

void ParseUtility::Report(const std::string& what, const OzyX::Response& response) const {
    if (Utilities::m_canDisplayLogs) LogReply(what, response);
}

// ---- Files.

void ParseUtility::GetFile(const std::string& name, std::function<void(const std::string&)> take) {
    // Hands over an empty text if the request did not succeed, so the callers test for that before
    // they parse. The function is called on failure too, which lets GetMasterConfig go on to the
    // login.
    OzyX::PublicEventRequest()
        .SetURL(OzyX::OzyXSetting::ContentUrl() + name)
        .Execute(IfAlive(this,
                         [this, name, take = std::move(take)](const OzyX::Response& response) {
                             Report(name, response);
                             take(response.status.code == OzyX::ResopnseCode::SUCCESS ? response.JsonData : "");
                         }),
                 0);
}

void ParseUtility::GetMasterConfig() {
    GetFile("master_config.json", [this](const std::string& json) {
        if (!json.empty()) {
            Read(json, mMasterConfig);
            // The names come from the configuration read just above, so this must follow Read. If
            // the text could not be parsed, they come from the record as it was before.
            for (const std::string& name : mMasterConfig.GetDownloadingNames()) DownloadDependantFiles(name);
        }
        // Reached with or without a configuration, and without a check that the files asked for
        // above have come.
        Authenticate();
    });
}

void ParseUtility::DownloadDependantFiles(const std::string& tName) {
    // The name is copied into the callback, because ParceData needs it when the reply comes.
    GetFile(tName, [this, tName](const std::string& json) {
        if (!json.empty()) ParceData(json, tName);
    });
}

// Compares the name with those in mMasterConfig, so that must be read first. The tests are
// separate: a name that the configuration gives to two tables fills both, and an unknown name
// fills none.
void ParseUtility::ParceData(const std::string& tJsonData, const std::string& tName) {
    if (tName == mMasterConfig.GetTrainingFileName()) Read(tJsonData, mCharacterTranningUpgrade);
    if (tName == mMasterConfig.GetQualityFileName()) Read(tJsonData, mCharacterQualityUpgrade);
    if (tName == mMasterConfig.GetAbilityFileName()) Read(tJsonData, mCharacterAbilityUpgrade);
    // Only the list of characters goes further, as it leads to one more file for each superstar.
    if (tName != mMasterConfig.GetCharacterFileName()) return;
    Read(tJsonData, mCharacterConfig);
    for (const CharactersURLList& superstar : mCharacterConfig.data.CHARACTERS)
        GetFile(superstar.file_name, [this](const std::string& json) {
            // Each text that arrives adds an element at the end, so the order is that of the
            // replies, not that of CHARACTERS. Do not use a position in one list as an index into
            // the other.
            if (!json.empty()) Read(json, mCharacterUpgrade.emplace_back());
        });
}

// ---- Login and leagues.

void ParseUtility::Authenticate() {
    const auto onReply = [this](const OzyX::AuthenticationResponse& response) {
        Report("Authenticate", response);
        if (response.status.code == OzyX::ResopnseCode::NO_INTERNET) PopupManager::Instance->ShowNoInternetPopup();
        // The leagues are asked for only after a successful login. Failures other than a missing
        // connection show no popup.
        if (response.status.code == OzyX::ResopnseCode::SUCCESS) StartRoutine(LoadLeagues());
    };
    OzyX::DeviceAuthenticationRequest().Execute(IfAlive(this, onReply), 0);
}

Routine ParseUtility::LoadLeagues() {
    LeagueSystemManager::Instance().LoadAllLeagueData(*this);
    // Polls until the manager says that it is done; there is no time limit.
    co_await Until([] { return LeagueSystemManager::Instance().IsAllProcessDone(); });
    if (Utilities::m_canDisplayLogs) LogInfo("All league data are in");
}

// ---- Events.

void ParseUtility::Ask(const std::string& event, std::vector<std::string> attributes,
                       std::vector<OzyX::QueryParam> query, std::function<void(const std::string&)> take) {
    const auto onReply = [this, event, take = std::move(take)](const OzyX::Response& response) {
        Report(event, response);
        if (response.status.code == OzyX::ResopnseCode::NO_INTERNET) PopupManager::Instance->ShowNoInternetPopup();
        // An event whose answer is only logged passes no function. The test for an empty one is
        // needed, since calling an empty std::function throws.
        if (response.status.code == OzyX::ResopnseCode::SUCCESS && take) take(response.JsonData);
    };
    OzyX::EventRequest()
        .SetEventKey(event)
        .SetEventAttributes(std::move(attributes))
        .SetEventQueryParams(std::move(query))
        .Execute(IfAlive(this, onReply), 0);
}

void ParseUtility::UpgradeSuperstarQuality(const std::string& tSuperStarId) {
    // This and the two requests below expect the same kind of answer but keep it in separate
    // records, so that one does not overwrite another.
    Ask("UpgradeSuperstarQuality", {tSuperStarId}, {},
        [this](const std::string& json) { Read(json, mUpgradeSuperstarQuality); });
}
void ParseUtility::TrainACharacter(const std::string& tSuperStarId) {
    Ask("TrainACharacter", {tSuperStarId}, {}, [this](const std::string& json) { Read(json, mTrainACharacter); });
}
void ParseUtility::UpgradeSuperstarAbility(const std::string& tSuperStarId, const std::string& tAbilityId) {
    Ask("UpgradeSuperstarAbility", {tSuperStarId, tAbilityId}, {},
        [this](const std::string& json) { Read(json, mUpgradeSuperstarAbility); });
}
void ParseUtility::GetStatsInfoForUpgrade(const std::string& tSuperStarId, const std::string& tUpgradeType) {
    Ask("GetStatsInfoForUpgrade", {tSuperStarId, tUpgradeType}, {});
}
void ParseUtility::CurrentLeaguesDetails() {
    Ask("CurrentLeaguesDetails", {}, {{"expand-reward", "true"}},
        [this](const std::string& json) { Read(json, details); });
}
void ParseUtility::AllLeaguesDetails() { Ask("AllLeaguesDetails", {}, {}); }
void ParseUtility::SeasonDetails(const std::string& a_param) { Ask("SeasonDetails", {a_param}, {}); }
void ParseUtility::SeasonListDetails() { Ask("SeasonListDetails", {}, {}); }
void ParseUtility::Leaderboard() {
    // Asks for entries from 0 with a limit of 100.
    Ask("Leaderboard", {}, {{"limit", 100}, {"top_users", 100}, {"start", 0}},
        [this](const std::string& json) { Read(json, lb); });
}

Routine ParseUtility::Delay() {
    // Sends ten requests for the same id, two seconds apart, without looking at the answers in
    // between. The last one is also followed by a pause, so the routine takes about 20 seconds.
    for (int i = 0; i < 10; ++i) {
        TrainACharacter("000000000000000000000001");
        co_await Seconds(2);
    }
}

} // namespace NewMasterConfig
