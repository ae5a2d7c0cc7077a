#include "game/analytics/AnalyticsHandlerHelper.h"

using OzyX::AnalyticsHandler::EventType;

void AnalyticsHandlerHelper::Race_Match_Making(float, AnalyticsCommonData*) { LogEvent(EventType::Race_Match_Making); }
void AnalyticsHandlerHelper::Race_Start(AnalyticsCommonData*) { LogEvent(EventType::Race_Start); }
void AnalyticsHandlerHelper::Race_End(AllVehicleManager&, AnalyticsCommonData*) { LogEvent(EventType::Race_End); }
void AnalyticsHandlerHelper::Race_End_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent(EventType::Race_End_Details);
}
void AnalyticsHandlerHelper::Race_Action_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent(EventType::Race_Action_Details);
}
void AnalyticsHandlerHelper::Race_End_Result_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent(EventType::Race_End_Result_Details);
}
void AnalyticsHandlerHelper::Opp_Superstar_Class(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent(EventType::Opp_Superstar_Class);
}
void AnalyticsHandlerHelper::Race_End_Reward(AnalyticsCommonData*) { LogEvent(EventType::Race_End_Reward); }
void AnalyticsHandlerHelper::Race_End_Ftue(AnalyticsCommonData*) { LogEvent(EventType::Race_End_Ftue); }
void AnalyticsHandlerHelper::Race_Quit(AnalyticsCommonData*) { LogEvent(EventType::Race_Quit); }
