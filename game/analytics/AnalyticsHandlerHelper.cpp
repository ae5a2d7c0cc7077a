#include "AnalyticsHandlerHelper.h"

void AnalyticsHandlerHelper::LogEvent(OzyX::AnalyticsHandler::EventType type, std::vector<std::string> values,
                                      const AnalyticsCommonData*) {
    OzyX::AnalyticsHandler::LogEvent(type, std::move(values));
}
