/*
 * Builds one event as a row of 23 texts and hands it to OzyAnalytics, whose result message is
 * logged. Field 0 is the event's name, fields 1 to 3 depend on its kind, and fields not set here
 * stay empty.
 */
#include "AnalyticsTemplate.h"

#include "game/backend/ozyx/OzyLog.h"
#include "game/reports/senders/Identity.h"
#include "game/reports/senders/OzyAnalytics.h"

namespace OzyX {

// A pop-up click needs one value and a purchase two; with fewer, at() throws and nothing is sent.
void AnalyticsTemplate::LogEvent(EventType eventType, const std::vector<std::string>& values) {
    std::vector<std::string> event(23);
    event[0] = engine::ToName(eventType);
    event[19] = "CampgainType";
    event[20] = "AvdId";
    switch (eventType) {
    case EventType::GAME_INSTALL_EVE: break;
    case EventType::GAME_LAUNCH_EVE: event[1] = ReportedDevice(); break;
    case EventType::POP_UP_CLICK_EVE: event[1] = values.at(0); break;
    case EventType::IAP_PURCHASE_EVE:
        event[1] = values.at(0);
        event[2] = values.at(1);
        event[3] = "90000000"; // coins
    }
    OzyAnalytics::Instance().LogEvent(event, [](const OzyAnalytics::Result& result) { OzyLog::Log(result.message); });
}

} // namespace OzyX
