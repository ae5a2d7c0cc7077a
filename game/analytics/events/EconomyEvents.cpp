#include "game/analytics/AnalyticsHandlerHelper.h"

using OzyX::AnalyticsHandler::EventType;

void AnalyticsHandlerHelper::IAP_Purchase_Initiate(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::IAP_Purchase_Initiate);
}
void AnalyticsHandlerHelper::IAP_Purchase_Complete(const PurchaseResult&, AnalyticsCommonData*) {
    LogEvent(EventType::IAP_Purchase_Complete);
}
void AnalyticsHandlerHelper::Store_Purchase_Initiate(const std::string&, bool, const std::string&, const std::string&,
                                                     AnalyticsCommonData*) {
    LogEvent(EventType::Store_Purchase_Initiate);
}
void AnalyticsHandlerHelper::Store_Purchase_Complete(bool, bool, const std::string&, const std::string&,
                                                     const std::string&, const JsonMarketData::VaskMarketItemBuy*, bool,
                                                     bool, AnalyticsCommonData*) {
    LogEvent(EventType::Store_Purchase_Complete);
}
void AnalyticsHandlerHelper::Seasonpass_Purchase(bool, const std::string&, const JsonMarketData::VaskMarketItemBuy*,
                                                 AnalyticsCommonData*) {
    LogEvent(EventType::Seasonpass_Purchase);
}
void AnalyticsHandlerHelper::Pay_Wall(const std::string&, AnalyticsCommonData*) { LogEvent(EventType::Pay_Wall); }
void AnalyticsHandlerHelper::Racecase_Unlock(const LastUnlockedChestInfo&, AnalyticsCommonData*) {
    LogEvent(EventType::Racecase_Unlock);
}
void AnalyticsHandlerHelper::Racecase_Unlock_Reward(const LastUnlockedChestInfo&, AnalyticsCommonData*) {
    LogEvent(EventType::Racecase_Unlock_Reward);
}
void AnalyticsHandlerHelper::Earn_Inventory_Item(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Earn_Inventory_Item);
}
void AnalyticsHandlerHelper::Spent_Inventory_Item(const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Spent_Inventory_Item);
}
void AnalyticsHandlerHelper::Daily_Reward(const DailyLoginData&, const RewardItem&, const std::string&,
                                          AnalyticsCommonData*) {
    LogEvent(EventType::Daily_Reward);
}
void AnalyticsHandlerHelper::Inbox_Msg(bool, bool, bool, const std::string&, const std::string&, const std::string&,
                                       AnalyticsCommonData*) {
    LogEvent(EventType::Inbox_Msg);
}
void AnalyticsHandlerHelper::Interstitial_Ads(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Interstitial_Ads);
}
void AnalyticsHandlerHelper::Ad_Screen_Details(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Ad_Screen_Details);
}
void AnalyticsHandlerHelper::Ad_Click(const std::string&, bool, AnalyticsCommonData*) { LogEvent(EventType::Ad_Click); }
void AnalyticsHandlerHelper::Ad_Watched(const std::string&, bool, AnalyticsCommonData*) {
    LogEvent(EventType::Ad_Watched);
}
void AnalyticsHandlerHelper::Inbox_Reward(AnalyticsCommonData*) { LogEvent(EventType::Inbox_Reward); }
void AnalyticsHandlerHelper::Racecase_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Racecase_Inventory_Details);
}
void AnalyticsHandlerHelper::Training_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Training_Inventory_Details);
}
void AnalyticsHandlerHelper::Physique_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Physique_Inventory_Details);
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Physique_Superstar_Inventory);
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory_One(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Physique_Superstar_Inventory_One);
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory_Two(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Physique_Superstar_Inventory_Two);
}
void AnalyticsHandlerHelper::Insignia_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Insignia_Inventory_Details);
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Insignia_Superstar_Inventory);
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory_One(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Insignia_Superstar_Inventory_One);
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory_Two(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent(EventType::Insignia_Superstar_Inventory_Two);
}
