#include "GameConfigHandler.h"

#include "DataInitializer.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/backend/ErrorHandler.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/campaign/CampaignManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/RecommendedPowerManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/CurrencyDataManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/progression/MiscDataManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/race/GamePlayRaceModeManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;
using NewMasterConfig::MasterConfig;
using OzyX::Response;

namespace GameStart {

REGISTER_COMPONENT(GameConfigHandler)

namespace {

constexpr double RetrySeconds = 3;

template <class Data>
struct Content { // a file without "data" is invalid
    std::optional<Data> data;
    FIELDS(data)
};

template <class Data>
bool Take(Data& held, bool& isHeld, const std::string& text) {
    std::string error;
    auto file = FromJson<Content<Data>>(text, &error);
    if (!file || !file->data) {
        if (!text.empty()) LogError("A static data file cannot be read: " + error);
        return false;
    }
    held = *std::move(file->data);
    return isHeld = true;
}

template <class Data>
bool Take(StaticFile<Data>& file, const std::string& text) {
    return Take(file.data, file.m_containsLocalData, text);
}

bool Take(ApiResponse::ChaptersVersionJson& file, const std::string& text) {
    if (!Take(file.m_data, file.m_containsLocalData, text)) return false;
    file.m_localChapters.clear(); // every chapter of a new list is new
    return true;
}

template <auto File>
struct Held {}; // passes a member as a template argument

CharacterData& Superstars() { return CharacterManager::Instance().m_characterData; }

} // namespace

struct GameConfigHandler::Step {
    std::string (MasterConfig::*fileName)() const;
    bool (MasterConfig::*hasChanged)() const; // null: the build has no copy
    bool (*take)(GameConfigHandler&, const std::string& text);
    bool (*isHeld)(const GameConfigHandler&);
    void (*handOver)(GameConfigHandler&); // null: readers take it from the handler
};

struct GameConfigHandler::HandOver {
    using Handler = GameConfigHandler;

    static void TutorialRewards(Handler& h) {
        FTUEManager::Instance->m_stageRewardList = h.m_ftueRewardData.data;
        FTUEManager::Instance->m_isDataProcessFtue = true;
    }
    static void TutorialMatch(Handler& h) {
        FTUEManager::Instance->m_ftueMatchMaking = h.m_ftueMatchMakingData;
        FTUEManager::Instance->m_isDataProcessFtueMatchMaking = true;
    }
    static void Training(Handler& h) {
        Superstars().m_characterTranningUpgrade = h.m_characterTraining.data;
        Superstars().m_isDataProcessTraining = true;
    }
    static void Quality(Handler& h) {
        Superstars().m_characterQualityUpgrade = h.m_characterQuality.data;
        Superstars().m_isDataProcessQuality = true;
    }
    static void Abilities(Handler& h) {
        Superstars().m_characterAbilityUpgrade = h.m_characterAbility.data;
        Superstars().m_isDataProcessAbility = true;
    }
    static void Season(Handler& h) {
        SeasonManager::Instance().SetSeason(h.m_seasonStaticData.data,
                                            h.m_dataInitializer->GetMasterConfig().GetSeasonID());
    }
    static void StaminaPacks(Handler& h) {
        StaminaDataManager::Instance().PopulateData(h.m_staminaDataObject.data.stamina_packs);
        h.m_staminaData = true;
    }
    static void ItemCategories(Handler& h) {
        GameItemCategory::Instance().PopulateData(h.m_itemCategory.data.inventory_list);
        h.m_inventoryData = true;
    }
    static void Races(Handler& h) {
        RaceManager::Instance().PopulateRaceData(h.m_raceData.data);
        RaceManager::Instance().IsAllProcessDone = true;
    }
    static void Miscellaneous(Handler& h) { MiscDataManager::Instance().PopulateData(h.m_miscData.data); }
    static void RecommendedPower(Handler& h) {
        RecommendedPowerManager::Instance().PopulateData(h.m_recommendedPower.data);
    }
    static void PlayerLevels(Handler& h) { h.m_playerLevelDataStatus = true; }
    static void Currencies(Handler& h) { CurrencyDataManager::Instance().PopulateData(h.m_currencyData.data); }
    static void Campaigns(Handler& h) { CampaignManager::Instance().SetCampaignData(h.m_campaignData.data); }
    static void Chapters(Handler& h) {
        h.m_campaignChapterData.MapNewChapters();
        h.m_campaignChapterData.DownloadUpdatedChapters();
    }
    static void RaceModes(Handler& h) {
        GamePlayRaceModeManager::Instance().m_raceModeCoreRuleData = h.m_raceModeCoreRuleConfig.data;
    }
    static void BikeClasses(Handler& h) {
        GamePlayRaceModeManager::Instance().m_vehicleClassData = h.m_vehicleClassDataConfig.data;
    }
    static void RecommendedPacks(Handler& h) { h.m_recommendedpackdata = true; }
};

const std::vector<GameConfigHandler::Step>& GameConfigHandler::Steps() {
    using H = GameConfigHandler;
    using C = MasterConfig;
    using To = HandOver;
    const auto step = []<auto File>(Held<File>, auto fileName, bool (C::*hasChanged)() const, void (*handOver)(H&)) {
        return Step{fileName, hasChanged, [](H& handler, const std::string& text) { return Take(handler.*File, text); },
                    [](const H& handler) { return (handler.*File).m_containsLocalData; }, handOver};
    };
    // clang-format off
    static const std::vector<Step> steps{
        step(Held<&H::m_termsConditionsDataObject>(), &C::GetTermsAndConditionsFileName, &C::GetTermsConditionsConfigFileStatus, nullptr),
        step(Held<&H::m_ftueRewardData>(), &C::GetFTUEFileName, nullptr, To::TutorialRewards),
        step(Held<&H::m_ftueMatchMakingData>(), &C::GetFTUEMatchmaFileName, nullptr, To::TutorialMatch),
        step(Held<&H::m_characterTraining>(), &C::GetTrainingFileName, &C::GetTrainingFileStatus, To::Training),
        step(Held<&H::m_characterQuality>(), &C::GetQualityFileName, &C::GetQualityFileStatus, To::Quality),
        step(Held<&H::m_characterAbility>(), &C::GetAbilityFileName, &C::GetAbilityFileStatus, To::Abilities),
        step(Held<&H::m_seasonStaticData>(), &C::GetSeasonFileName, &C::GetSeasonFileStatus, To::Season),
        step(Held<&H::m_staminaDataObject>(), &C::GetStaminaPacksFileName, &C::GetStaminaPacksFileStatus, To::StaminaPacks),
        step(Held<&H::m_itemCategory>(), &C::GetInventoryFileName, &C::GetInventoryFileStatus, To::ItemCategories),
        step(Held<&H::m_raceData>(), &C::GetRaceDetailsFileName, &C::GetRaceDetailsFileStatus, To::Races),
        step(Held<&H::m_miscData>(), &C::GetMiscFileName, &C::GetMiscFileStatus, To::Miscellaneous),
        step(Held<&H::m_recommendedPower>(), &C::GetRecommendedPowerFileName, &C::GetRecommendedPowerFileStatus, To::RecommendedPower),
        step(Held<&H::m_playerLevelData>(), &C::GetLevelProgressionFileName, &C::GetLevelProgressionFileStatus, To::PlayerLevels),
        step(Held<&H::m_currencyData>(), &C::GetCurrencyFileName, &C::GetCurrencyFileStatus, To::Currencies),
        step(Held<&H::m_bikeRepairDataObject>(), &C::GetBikeRepairFileName, &C::GetCampaignBikeRepairFileStatus, nullptr),
        step(Held<&H::m_campaignData>(), &C::GetCampaignFileName, &C::GetCampaignFileStatus, To::Campaigns),
        step(Held<&H::m_campaignChapterData>(), &C::GetCampaignChapterFileName, &C::GetCampaignChapterFileStatus, To::Chapters),
        step(Held<&H::m_raceModeCoreRuleConfig>(), &C::GetRaceModeCoreRuleFileName, &C::GetRaceModeCoreRuleFileStatus, To::RaceModes),
        step(Held<&H::m_vehicleClassDataConfig>(), &C::GetVehicleClassDataConfigFileName, &C::GetVehicleClassDataConfigFileStatus, To::BikeClasses),
        step(Held<&H::m_recommendedPackdata>(), &C::GetRecommendedPackFileName, &C::GetRecommendedPackFileStatus, To::RecommendedPacks),
    };
    // clang-format on
    return steps;
}

void GameConfigHandler::OnCreate() {
    Instance = this;
    StaticFiles::Instance = this;
    DataInitializer::OnMasterConfigDownloaded.Add(this, &GameConfigHandler::OnMasterConfigDownloaded);
}

// Loads the build's copies. Their names are in the build's configuration, which the fetched one replaces later.
void GameConfigHandler::OnStart() {
    const MasterConfig& built = m_dataInitializer->GetMasterConfig();
    for (const Step& step : Steps())
        if (step.hasChanged) step.take(*this, m_dataInitializer->ReadHeldFile((built.*step.fileName)()));
    LoadHeldCharacters();
}

void GameConfigHandler::OnMasterConfigDownloaded() {
    m_staminaData = m_inventoryData = m_playerLevelDataStatus = m_recommendedpackdata = false;
    SeasonManager::Instance().m_isProcessComplete = false;
    RaceManager::Instance().IsAllProcessDone = false;
    CharacterData& superstars = Superstars();
    superstars.m_isDataProcessTraining = superstars.m_isDataProcessQuality = false;
    superstars.m_isDataProcessAbility = superstars.m_isDataProcessCharacter = false;
    FTUEManager::Instance->m_isDataProcessFtue = FTUEManager::Instance->m_isDataProcessFtueMatchMaking = false;
    GamePlayRaceModeManager::Instance().m_vehicleClassData = m_vehicleClassDataConfig.data;

    ++m_run;
    StopRoutine(m_download);
    m_download = StartRoutine(DownloadStaticDataFiles_CO());
}

Routine GameConfigHandler::DownloadStaticDataFiles_CO() {
    for (const Step& step : Steps()) {
        Run(step);
        if (m_waitTimeBeforeNextDownload > 0) co_await Seconds(m_waitTimeBeforeNextDownload);
    }
    co_await Seconds(2 * m_waitTimeBeforeNextDownload); // until most replies have arrived
    DownloadCharacterData();
}

void GameConfigHandler::Run(const Step& step, bool isAgain) {
    const MasterConfig& config = m_dataInitializer->GetMasterConfig();
    const bool isWanted = !step.hasChanged || (config.*step.hasChanged)() || !step.isHeld(*this);
    const std::string fileName = (config.*step.fileName)();
    if (!isWanted || (fileName.empty() && step.isHeld(*this))) return Give(step);
    Fetch(fileName, m_apiRetryCount, [this, &step, isAgain](const std::string& url, const Response& response) {
        const bool isDelivered = response.status.code == OzyX::ResopnseCode::SUCCESS;
        if ((!isDelivered || !step.take(*this, response.JsonData)) && !isAgain) Report(response, url);
        if (step.isHeld(*this)) return Give(step);
        // The login has closed the first message meanwhile: while the start-up waits, it is shown again.
        if (isAgain && IsStartWaiting() && PopupManager::Instance)
            PopupManager::Instance->ShowGenericApiFailError(false, response.status.code);
        StartRoutine(RunAgain(static_cast<std::size_t>(&step - Steps().data()))); // start-up needs this file
    });
}

Routine GameConfigHandler::RunAgain(std::size_t step) {
    const int run = m_run;
    co_await Seconds(RetrySeconds);
    if (run == m_run) Run(Steps()[step], true);
}

void GameConfigHandler::Give(const Step& step) {
    if (step.handOver) step.handOver(*this);
}

void GameConfigHandler::Fetch(const std::string& fileName, int retryCount,
                              std::function<void(const std::string&, const Response&)> onReply) {
    const std::string url = fileName.empty() ? "" : OzyX::OzyXSetting::ContentUrl() + fileName;
    const auto callback = [this, run = m_run, url, onReply = std::move(onReply)](const Response& response) {
        if (run == m_run) onReply(url, response);
    };
    OzyX::PublicEventRequest().SetURL(url).Execute(IfAlive(this, callback), retryCount);
}

void GameConfigHandler::Report(const Response& response, const std::string& url) const {
    ErrorHandler::HandleError(response.status, url, m_screenName);
}

bool GameConfigHandler::IsEverythingIn() const {
    return m_staminaData && m_recommendedpackdata && m_inventoryData && m_playerLevelDataStatus &&
           SeasonManager::Instance().m_isProcessComplete && RaceManager::Instance().IsAllProcessDone &&
           Superstars().IsAllProcessDone() && FTUEManager::Instance && FTUEManager::Instance->m_isDataProcessFtue;
}

// The menus can do without the tutorial's race, the tutorial can't.
bool GameConfigHandler::IsStartWaiting() const {
    const auto& tutorial = FTUEManager::Instance;
    return !m_isStaticDone || (tutorial && tutorial->IsPending() && !tutorial->m_ftueMatchMaking);
}

void GameConfigHandler::OnFrame() {
    if (m_isStaticDone || !IsEverythingIn()) return;
    m_isStaticDone = true;
    m_marketFile = m_dataInitializer->GetMasterConfig().GetMarketFileName();
    OzyXManager::OnStaticDataDownloaded.Raise();
}

void GameConfigHandler::LoadHeldCharacters() {
    NewMasterConfig::CharacterConfig list;
    const std::string listFile = m_dataInitializer->GetMasterConfig().GetCharacterFileName();
    if (!Take(list, m_dataInitializer->ReadHeldFile(listFile))) return;
    m_characterData = {true, std::move(list.data.CHARACTERS)};
    for (auto& character : m_characterData.CHARACTER_DATA_LIST) {
        const std::string file = m_dataInitializer->ReadHeldFile(character.file_name);
        character.m_containsLocalData = Take(character.m_individualCharacterData, file);
    }
}

void GameConfigHandler::DownloadCharacterData() {
    Superstars().m_characterDataList.clear();
    Superstars().m_isDataProcessCharacter = false;
    const MasterConfig& config = m_dataInitializer->GetMasterConfig();
    if (!config.GetCharacterFileStatus() && m_characterData.m_containsLocalData) return TakeCharacters();
    Fetch(config.GetCharacterFileName(), m_apiRetryCount, [this](const std::string& url, const Response& response) {
        NewMasterConfig::CharacterConfig list;
        if (response.status.code == OzyX::ResopnseCode::SUCCESS && Take(list, response.JsonData)) {
            m_characterData.CompareLocalData(list.data.CHARACTERS);
            m_characterData.m_containsLocalData = true;
        } else {
            Report(response, url);
        }
        if (m_characterData.m_containsLocalData) TakeCharacters();
    });
}

void GameConfigHandler::TakeCharacters() {
    const auto& list = m_characterData.CHARACTER_DATA_LIST;
    m_characterRequestCount = static_cast<int>(list.size()) + 1; // one for this loop: 0 only after its end
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (list[i].m_shouldDownload || !list[i].m_containsLocalData) DownloadCharacter(i);
        else AddCharacter(i);
    }
    SingleCharacterDownloaded();
}

void GameConfigHandler::DownloadCharacter(std::size_t index) {
    const std::string fileName = m_characterData.CHARACTER_DATA_LIST[index].file_name;
    Fetch(fileName, 0, [this, index](const std::string& url, const Response& response) {
        auto& character = m_characterData.CHARACTER_DATA_LIST[index];
        const bool isDelivered = response.status.code == OzyX::ResopnseCode::SUCCESS;
        if (isDelivered && Take(character.m_individualCharacterData, response.JsonData))
            character.m_containsLocalData = true;
        else // no reason to stop the player
            LogWarning(character.name + (character.m_containsLocalData ? " keeps its older data: " : " is missing: ") +
                       url + " failed");
        AddCharacter(index);
    });
}

void GameConfigHandler::AddCharacter(std::size_t index) {
    auto& character = m_characterData.CHARACTER_DATA_LIST[index];
    if (character.m_containsLocalData) {
        character.m_individualCharacterData.data.MapInfo();
        Superstars().m_characterDataList.push_back(character.m_individualCharacterData.data);
    }
    SingleCharacterDownloaded();
}

void GameConfigHandler::SingleCharacterDownloaded() {
    if (--m_characterRequestCount <= 0) Superstars().m_isDataProcessCharacter = true;
}

} // namespace GameStart
