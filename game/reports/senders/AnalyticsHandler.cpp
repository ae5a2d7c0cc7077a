#include "AnalyticsHandler.h"

#include "FireBaseAnalytics.h"
#include "KvSingularManager.h"
#include "OzyAnalytics.h"
#include "engine/core/Log.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/shell/Utilities.h"

#include <algorithm>

namespace OzyX::AnalyticsHandler {

namespace {

constexpr EventType ForAttribution[] = {EventType::Store_Purchase_Complete, EventType::Player_Levelup_Reward,
                                        EventType::User_Login, EventType::Ad_Click, EventType::Ad_Watched};

std::string WriteEnvironment() {
    return OzyXSetting::Instance().environment == OzyXSetting::Environment::Production ? "Production" : "Staging";
}

} // namespace

NamedValues NameValues(const SentEvent& event, bool withEmpty) {
    NamedValues values;
    for (std::size_t i = 1; i < event.size(); ++i)
        if (withEmpty || !event[i].empty()) values.emplace_back("param" + std::to_string(i), event[i]);
    return values;
}

void PrintDebug(EventType eventType, const std::vector<std::string>& parameters) {
    if (!Utilities::m_canDisplayLogs) return;
    std::string values;
    for (std::size_t i = 0; i < parameters.size(); ++i)
        values += (i ? ", " : "") + ("param_" + std::to_string(i + 1)) + ": " + parameters[i];
    engine::LogInfo("Analytics -> " + engine::ToName(eventType) + ": { " + values + "}");
}

void LogEvent(EventType eventType, std::vector<std::string> parameters) {
    if (Silence::IsOn()) return;
    PrintDebug(eventType, parameters);
    SentEvent event(ParameterCount + 2);
    parameters.resize(ParameterCount);
    std::ranges::move(parameters, event.begin() + 1);
    event[0] = engine::ToName(eventType);
    event[19] = WriteEnvironment();
    event[21] = "AvdId";
    OnEventSent.Raise(event);

    OzyAnalytics::Instance().LogEvent(event);
    FireBaseAnalytics& analytics = FireBaseAnalytics::Instance();
    if (analytics.isFirebaseInitailzed) analytics.LogEvent(event[0], NameValues(event, true));
    KvSingularManager& attribution = KvSingularManager::Instance();
    if (attribution.isSingularInitailzed && std::ranges::count(ForAttribution, eventType))
        attribution.SendEventWithArgs(event[0], NameValues(event, false));
}

} // namespace OzyX::AnalyticsHandler
