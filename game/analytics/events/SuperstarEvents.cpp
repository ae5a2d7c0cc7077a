#include "game/analytics/AnalyticsHandlerHelper.h"

using OzyX::AnalyticsHandler::EventType;

void AnalyticsHandlerHelper::Superstar_Unlock(const std::string&, const MySuperStar*, bool, AnalyticsCommonData*) {
    LogEvent(EventType::Superstar_Unlock);
}
void AnalyticsHandlerHelper::Superstar_Roaster(bool, bool, bool, bool, const MySuperStar*, AnalyticsCommonData*) {
    LogEvent(EventType::Superstar_Roaster);
}
void AnalyticsHandlerHelper::Quality_Upgarde(const MySuperStar&, const LastQualityLevelComponet&,
                                             AnalyticsCommonData*) {
    LogEvent(EventType::Quality_Upgarde);
}
void AnalyticsHandlerHelper::Training_Kit_Upgrade(const MySuperStar&, const LastTrainingLevelComponet&,
                                                  const TrainingLevelConfig*, int, AnalyticsCommonData*) {
    LogEvent(EventType::Training_Kit_Upgrade);
}
void AnalyticsHandlerHelper::Training_Kit_Upgrade_Details(const MySuperStar&, const LastTrainingLevelComponet&,
                                                          const std::vector<GameItem>&, AnalyticsCommonData*) {
    LogEvent(EventType::Training_Kit_Upgrade_Details);
}
void AnalyticsHandlerHelper::Ability_Upgrade(const MySuperStar&, const MyAbility&, AnalyticsCommonData*) {
    LogEvent(EventType::Ability_Upgrade);
}
void AnalyticsHandlerHelper::Stamina_Refill(const MySuperStar&, const StaminaData&, AnalyticsCommonData*) {
    LogEvent(EventType::Stamina_Refill);
}
void AnalyticsHandlerHelper::Upgrade_Screen_Details(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Upgrade_Screen_Details);
}
void AnalyticsHandlerHelper::Superstar_Bike_Status(const std::string&, const std::string&, const MySuperStar&,
                                                   AnalyticsCommonData*) {
    LogEvent(EventType::Superstar_Bike_Status);
}
void AnalyticsHandlerHelper::Superstar_Bike_Repair(const std::string&, const std::string&, const std::string&,
                                                   const MySuperStar&, const std::string&, const std::string&,
                                                   const std::string&, const std::string&, const std::string&,
                                                   const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Superstar_Bike_Repair);
}
void AnalyticsHandlerHelper::Player_Levelup_Reward(bool, bool, AnalyticsCommonData*) {
    LogEvent(EventType::Player_Levelup_Reward);
}
void AnalyticsHandlerHelper::Superstar_Upgrade(AnalyticsCommonData*) { LogEvent(EventType::Superstar_Upgrade); }
