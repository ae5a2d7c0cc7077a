#include "game/analytics/AnalyticsHandlerHelper.h"

using OzyX::AnalyticsHandler::EventType;

void AnalyticsHandlerHelper::Game_First_Open(const std::string&, bool, AnalyticsCommonData*) {
    LogEvent(EventType::Game_First_Open);
}
void AnalyticsHandlerHelper::Game_Launch(bool, AnalyticsCommonData*) { LogEvent(EventType::Game_Launch); }
void AnalyticsHandlerHelper::Splash_Screen(bool, AnalyticsCommonData*) { LogEvent(EventType::Splash_Screen); }
void AnalyticsHandlerHelper::Ingame_Loading_Screen(bool, AnalyticsCommonData*) {
    LogEvent(EventType::Ingame_Loading_Screen);
}
void AnalyticsHandlerHelper::Home_Screen(AnalyticsCommonData*) { LogEvent(EventType::Home_Screen); }
void AnalyticsHandlerHelper::User_Login(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::User_Login);
}
void AnalyticsHandlerHelper::App_Pause_Status(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::App_Pause_Status);
}
void AnalyticsHandlerHelper::App_Kill(bool, eScreens, AnalyticsCommonData*) { LogEvent(EventType::App_Kill); }
void AnalyticsHandlerHelper::App_Clear_Data(AnalyticsCommonData*) { LogEvent(EventType::App_Clear_Data); }
void AnalyticsHandlerHelper::App_Update(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::App_Update);
}
void AnalyticsHandlerHelper::OS_Update(AnalyticsCommonData*) { LogEvent(EventType::OS_Update); }
void AnalyticsHandlerHelper::Device_Details(AnalyticsCommonData*) { LogEvent(EventType::Device_Details); }
void AnalyticsHandlerHelper::Session_End(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Session_End);
}
void AnalyticsHandlerHelper::Interrupt_Details(AnalyticsCommonData*) { LogEvent(EventType::Interrupt_Details); }
void AnalyticsHandlerHelper::App_Remove(AnalyticsCommonData*) { LogEvent(EventType::App_Remove); }
void AnalyticsHandlerHelper::User_Profile(AnalyticsCommonData*) { LogEvent(EventType::User_Profile); }
void AnalyticsHandlerHelper::User_Profile_Racemode_Info(AnalyticsCommonData*) {
    LogEvent(EventType::User_Profile_Racemode_Info);
}
void AnalyticsHandlerHelper::Screen_Vistit(AnalyticsCommonData*) { LogEvent(EventType::Screen_Vistit); }
void AnalyticsHandlerHelper::Button_Clicked(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Button_Clicked);
}
void AnalyticsHandlerHelper::Popup_Action(const std::string&, const std::string&, const std::string&,
                                          AnalyticsCommonData*, const std::string&, const std::string&) {
    LogEvent(EventType::Popup_Action);
}
void AnalyticsHandlerHelper::Admin_Message(const std::string&, const std::string&, const std::string&,
                                           AnalyticsCommonData*) {
    LogEvent(EventType::Admin_Message);
}
