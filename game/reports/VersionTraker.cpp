#include "VersionTraker.h"

#include "engine/core/PerRun.h"
#include "engine/platform/Device.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/shell/GameManager.h"

namespace {
constexpr const char* PREV_VERSION_KEY = "PrevGameVer";
constexpr const char* CURR_VERSION_KEY = "CurrGameVer";
} // namespace

VersionTraker& VersionTraker::pInstance() {
    auto& instance = engine::OfThisRun<VersionTraker>();
    instance.Init();
    return instance;
}
bool VersionTraker::HasLooked() { return engine::OfThisRun<VersionTraker>().pIsInitalize; }

void VersionTraker::Init() {
    if (std::exchange(pIsInitalize, true)) return;
    ServerSidePlayerPref& preferences = ServerSidePlayerPref::pInstance();
    const std::string& installed = engine::GetAppInfo().version;
    m_PreviousVer = preferences.GetString(PREV_VERSION_KEY, "NA");
    m_CurrentVer = preferences.GetString(CURR_VERSION_KEY, "NA");
    const bool isFirst = m_CurrentVer == "NA";
    if (m_CurrentVer != installed) {
        const std::string earlier = std::exchange(m_CurrentVer, installed);
        preferences.SetString(CURR_VERSION_KEY, installed);
        if (!isFirst) {
            m_PreviousVer = earlier;
            preferences.SetString(PREV_VERSION_KEY, earlier);
            GameVersionUpdated(installed);
        }
    }
    GameLaunch(isFirst);
    AnalyticsHandlerHelper::App_Clear_Data();
}

void VersionTraker::GameVersionUpdated(const std::string& newVer) {
    pIsGameVerUpdated = true;
    if (GameManager::instance) GameManager::instance->LogGameFirstOpenEvent("Existing");
    AnalyticsHandlerHelper::App_Update(m_PreviousVer, newVer);
}

void VersionTraker::GameLaunch(bool isFirstLaunch) {
    pIsFirstLaunch = isFirstLaunch;
    if (isFirstLaunch && GameManager::instance) GameManager::instance->LogGameFirstOpenEvent("New");
    AnalyticsHandlerHelper::Game_Launch(isFirstLaunch);
    if (isFirstLaunch) AnalyticsHandlerHelper::Campaign_FTUE("Game_Launch");
}
