// Events that all say the same: a state, since when, and where the player is. No feature sends them yet.
#include "Values.h"
#include "game/analytics/AnalyticsHandlerHelper.h"

// Defines a method and sends the event type of the same name, so a new line below also needs both
// declared under that name. The caller passes the time as finished text, while the screen is
// looked up during the call, so it is the one open when the event is sent.
#define STATE_EVENT(Name)                                                                                              \
    void AnalyticsHandlerHelper::Name(bool status, const std::string& actionTime, AnalyticsCommonData* commonData) {   \
        LogEvent(OzyX::AnalyticsHandler::EventType::Name, Values(status, actionTime, CurrentScreenName()),             \
                 commonData);                                                                                          \
    }

STATE_EVENT(Racecase_Inventory_Details)
STATE_EVENT(Training_Inventory_Details)
STATE_EVENT(Physique_Inventory_Details)
STATE_EVENT(Physique_Superstar_Inventory)
STATE_EVENT(Physique_Superstar_Inventory_One)
STATE_EVENT(Physique_Superstar_Inventory_Two)
STATE_EVENT(Insignia_Inventory_Details)
STATE_EVENT(Insignia_Superstar_Inventory)
STATE_EVENT(Insignia_Superstar_Inventory_One)
STATE_EVENT(Insignia_Superstar_Inventory_Two)
STATE_EVENT(Campaign_Race_Unlock)
STATE_EVENT(Campaign_Unlock_Details)
STATE_EVENT(Modes_Unlock)
