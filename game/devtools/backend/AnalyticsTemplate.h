#pragma once
// Reports events of a kind that every game has to our own server, past everything that this game adds: for trying the
// way there.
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
