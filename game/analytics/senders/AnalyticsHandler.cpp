#include "AnalyticsHandler.h"

void OzyX::AnalyticsHandler::LogEvent(EventType, std::vector<std::string>) {}
