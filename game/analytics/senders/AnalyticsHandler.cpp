#include "AnalyticsHandler.h"

#include "game/backend/ozyx/OzyXSetting.h"

#include <algorithm>

namespace OzyX::AnalyticsHandler {

void LogEvent(EventType eventType, std::vector<std::string> parameters) {
    SentEvent event(ParameterCount + 2);
    parameters.resize(ParameterCount);
    std::ranges::move(parameters, event.begin() + 1);
    event[0] = engine::ToName(eventType);
    event[19] = OzyXSetting::Instance().environment == OzyXSetting::Environment::Production ? "Production" : "Staging";
    event[21] = "AvdId";
    OnEventSent.Raise(event);
}

} // namespace OzyX::AnalyticsHandler
