#include "game/analytics/AnalyticsHandlerHelper.h"

using OzyX::AnalyticsHandler::EventType;

void AnalyticsHandlerHelper::League_Promotion(const NewLeagueSystem::League_tiersItem&,
                                              const NewLeagueSystem::League_tiersItem&, AnalyticsCommonData*) {
    LogEvent(EventType::League_Promotion);
}
void AnalyticsHandlerHelper::Seasonpass_Tier_Up(AnalyticsCommonData*) { LogEvent(EventType::Seasonpass_Tier_Up); }
void AnalyticsHandlerHelper::League_Milestone_Reward(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::League_Milestone_Reward);
}
void AnalyticsHandlerHelper::Season_Tierup_Reward(AnalyticsCommonData*) { LogEvent(EventType::Season_Tierup_Reward); }
void AnalyticsHandlerHelper::Season_End_Reward(AnalyticsCommonData*) { LogEvent(EventType::Season_End_Reward); }
void AnalyticsHandlerHelper::Challenges_Progression(const Challenge&, int, int, AnalyticsCommonData*) {
    LogEvent(EventType::Challenges_Progression);
}
void AnalyticsHandlerHelper::Challenge_Reward(const FetchSeasonStaticDataChallenge&, int, AnalyticsCommonData*) {
    LogEvent(EventType::Challenge_Reward);
}

void AnalyticsHandlerHelper::Campaign_Energy(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_Energy);
}
void AnalyticsHandlerHelper::Campaign_Energy_Popup(bool, AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_Energy_Popup);
}
void AnalyticsHandlerHelper::Act_Select_Details(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent(EventType::Act_Select_Details);
}
void AnalyticsHandlerHelper::Campaign_Narration(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_Narration);
}
void AnalyticsHandlerHelper::Campaign_Race_Unlock(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_Race_Unlock);
}
void AnalyticsHandlerHelper::Campaign_Unlock_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_Unlock_Details);
}
void AnalyticsHandlerHelper::Modes_Unlock(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Modes_Unlock);
}
void AnalyticsHandlerHelper::Act_Unlock_Details(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent(EventType::Act_Unlock_Details);
}
void AnalyticsHandlerHelper::Chapter_Unlock_Details(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Chapter_Unlock_Details);
}
void AnalyticsHandlerHelper::Ftue_Stage(int, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::FTUE_States);
}
void AnalyticsHandlerHelper::Campaign_FTUE(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Campaign_FTUE);
}
void AnalyticsHandlerHelper::FTUE_Savepoint_1(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::FTUE_Savepoint_1);
}
void AnalyticsHandlerHelper::FTUE_Savepoint_2(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::FTUE_Savepoint_2);
}
void AnalyticsHandlerHelper::FTUE_Savepoint_3(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::FTUE_Savepoint_3);
}
void AnalyticsHandlerHelper::FTUE_Savepoint_4(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::FTUE_Savepoint_4);
}
