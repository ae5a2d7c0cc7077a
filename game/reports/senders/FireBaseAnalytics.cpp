#include "FireBaseAnalytics.h"

#include "AnalyticsHandler.h"
#include "Identity.h"
#include "engine/core/Log.h"
#include "engine/platform/Device.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/reports/VersionTraker.h"
#include "game/reports/events/Values.h"
#include "game/shell/Utilities.h"

using namespace engine;
using OzyX::AnalyticsHandler::EventType;

namespace {
constexpr const char* Service = "analytics";
void Set(const std::string& what, const std::string& value) {
    OutsideServices::Get().Tell(Service, "set", {{what, value}});
}
} // namespace

FireBaseAnalytics& FireBaseAnalytics::Instance() { return OzyX::FindOrMake(sInstance, "FireBaseAnalytics"); }

void FireBaseAnalytics::OnCreate() { ClaimInstance(sInstance); }
void FireBaseAnalytics::OnStart() { StartRoutine(Start()); }
void FireBaseAnalytics::OnDestroy() { isFirebaseInitailzed = false; }

// Waits for the player's preferences, which tell whether this is a first launch or an update.
Routine FireBaseAnalytics::Start() {
    co_await Seconds(OutsideServices::Get().GetStartSeconds());
    if (!OutsideServices::Get().AreAvailable()) {
        if (Utilities::m_canDisplayLogs) LogWarning("The analytics service cannot run on this device.");
        co_return;
    }
    co_await Until([] { return VersionTraker::HasLooked(); });
    InitializeFirebase();
    ReportLaunch(VersionTraker::pInstance().pIsFirstLaunch, VersionTraker::pInstance().pIsGameVerUpdated);
}

void FireBaseAnalytics::InitializeFirebase() {
    const auto& data = BackendDataManager::instance;
    const std::string player = ReportedPlayer();
    Set("collection", "True");
    Set("sign_up_method", "Google");
    if (data && !data->playerProfileData.data.id.empty()) Set("username", data->playerProfileData.data.username);
    Set("sessionid_continue", AnalyticsHandlerHelper::GetCurrentTime().ToText("yyyyMMddHHmmss"));
    Set("user_id", player.empty() ? ReportedDevice() : player);
    Set("minimum_session_seconds", "10");
    Set("session_timeout_minutes", "30");
    isFirebaseInitailzed = true;
}

// Counted from param0, unlike all other events.
void FireBaseAnalytics::ReportLaunch(bool isFirstLaunch, bool isUpdated) {
    const std::string now = ToValue(AnalyticsHandlerHelper::GetCurrentTime()), isFirst = ToValue(isFirstLaunch);
    const auto log = [this](EventType event, const Parameters& parameters) { LogEvent(ToName(event), parameters); };
    const auto step = [&](EventType event) {
        log(EventType::User_Journey_Funel, {{"param2", ToName(event)}, {"param1", isFirst}});
    };
    if (isFirstLaunch || isUpdated) {
        const std::string userType = isFirstLaunch ? "New" : "Existing";
        log(EventType::Game_First_Open, {{"param0", userType}});
        log(EventType::User_Journey_Funel, {{"param1", ToName(EventType::Game_First_Open)}, {"param0", userType}});
    }
    for (const EventType event : {EventType::Game_Launch, EventType::Splash_Screen}) {
        log(event, {{"param0", now}, {"param1", isFirst}});
        step(event);
    }
    const Device& device = GetDevice();
    log(EventType::Device_Details, {{"param0", device.type},
                                    {"param1", device.name},
                                    {"param2", device.model},
                                    {"param3", std::to_string(device.memoryMegabytes)},
                                    {"param4", device.systemFamily},
                                    {"param5", device.system}});
}

void FireBaseAnalytics::LogEvent(const std::string& name, const Parameters& parameters) {
    OutsideServices::Get().Tell(Service, name, parameters);
}

void FireBaseAnalytics::ResetAnalyticsData() { OutsideServices::Get().Forget(Service); }
void FireBaseAnalytics::DisplayAnalyticsInstanceId() {
    LogInfo("This installation's id: " + OutsideServices::Get().GetInstanceId());
}
