#pragma once
// Sends a few general events to our own analytics server, without the fields that this game adds, to test the
// connection.
#include "engine/core/Names.h"

#include <string>
#include <vector>

namespace OzyX {

NAMED_ENUM(TemplateEvent, GAME_INSTALL_EVE, GAME_LAUNCH_EVE, POP_UP_CLICK_EVE, IAP_PURCHASE_EVE)

class AnalyticsTemplate {
public:
    using EventType = TemplateEvent;
    static void LogEvent(EventType eventType, const std::vector<std::string>& values = {});
};

} // namespace OzyX
