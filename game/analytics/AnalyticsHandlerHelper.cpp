#include "AnalyticsHandlerHelper.h"

void AnalyticsHandlerHelper::Game_First_Open(const std::string&, bool, AnalyticsCommonData*) {
    LogEvent("Game_First_Open");
}
void AnalyticsHandlerHelper::Game_Launch(bool, AnalyticsCommonData*) { LogEvent("Game_Launch"); }
void AnalyticsHandlerHelper::Splash_Screen(bool, AnalyticsCommonData*) { LogEvent("Splash_Screen"); }
void AnalyticsHandlerHelper::Ingame_Loading_Screen(bool, AnalyticsCommonData*) { LogEvent("Ingame_Loading_Screen"); }
void AnalyticsHandlerHelper::Home_Screen(AnalyticsCommonData*) { LogEvent("Home_Screen"); }
void AnalyticsHandlerHelper::User_Login(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("User_Login");
}
void AnalyticsHandlerHelper::App_Pause_Status(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("App_Pause_Status");
}
void AnalyticsHandlerHelper::App_Kill(bool, eScreens, AnalyticsCommonData*) { LogEvent("App_Kill"); }
void AnalyticsHandlerHelper::App_Clear_Data(AnalyticsCommonData*) { LogEvent("App_Clear_Data"); }
void AnalyticsHandlerHelper::App_Update(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("App_Update");
}
void AnalyticsHandlerHelper::OS_Update(AnalyticsCommonData*) { LogEvent("OS_Update"); }
void AnalyticsHandlerHelper::Device_Details(AnalyticsCommonData*) { LogEvent("Device_Details"); }
void AnalyticsHandlerHelper::Session_End(bool, const std::string&, AnalyticsCommonData*) { LogEvent("Session_End"); }
void AnalyticsHandlerHelper::Interrupt_Details(AnalyticsCommonData*) { LogEvent("Interrupt_Details"); }
void AnalyticsHandlerHelper::App_Remove(AnalyticsCommonData*) { LogEvent("App_Remove"); }
void AnalyticsHandlerHelper::User_Profile(AnalyticsCommonData*) { LogEvent("User_Profile"); }
void AnalyticsHandlerHelper::User_Profile_Racemode_Info(AnalyticsCommonData*) {
    LogEvent("User_Profile_Racemode_Info");
}
void AnalyticsHandlerHelper::Screen_Vistit(AnalyticsCommonData*) { LogEvent("Screen_Vistit"); }
void AnalyticsHandlerHelper::Button_Clicked(const std::string&, AnalyticsCommonData*) { LogEvent("Button_Clicked"); }
void AnalyticsHandlerHelper::Popup_Action(const std::string&, const std::string&, const std::string&,
                                          AnalyticsCommonData*, const std::string&, const std::string&) {
    LogEvent("Popup_Action");
}
void AnalyticsHandlerHelper::Admin_Message(const std::string&, const std::string&, const std::string&,
                                           AnalyticsCommonData*) {
    LogEvent("Admin_Message");
}

void AnalyticsHandlerHelper::Race_Match_Making(float, AnalyticsCommonData*) { LogEvent("Race_Match_Making"); }
void AnalyticsHandlerHelper::Race_Start(AnalyticsCommonData*) { LogEvent("Race_Start"); }
void AnalyticsHandlerHelper::Race_End(AllVehicleManager&, AnalyticsCommonData*) { LogEvent("Race_End"); }
void AnalyticsHandlerHelper::Race_End_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent("Race_End_Details");
}
void AnalyticsHandlerHelper::Race_Action_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent("Race_Action_Details");
}
void AnalyticsHandlerHelper::Race_End_Result_Details(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent("Race_End_Result_Details");
}
void AnalyticsHandlerHelper::Opp_Superstar_Class(AllVehicleManager&, AnalyticsCommonData*) {
    LogEvent("Opp_Superstar_Class");
}
void AnalyticsHandlerHelper::Race_End_Reward(AnalyticsCommonData*) { LogEvent("Race_End_Reward"); }
void AnalyticsHandlerHelper::Race_End_Ftue(AnalyticsCommonData*) { LogEvent("Race_End_Ftue"); }
void AnalyticsHandlerHelper::Race_Quit(AnalyticsCommonData*) { LogEvent("Race_Quit"); }

void AnalyticsHandlerHelper::IAP_Purchase_Initiate(const std::string&, AnalyticsCommonData*) {
    LogEvent("IAP_Purchase_Initiate");
}
void AnalyticsHandlerHelper::IAP_Purchase_Complete(const PurchaseResult&, AnalyticsCommonData*) {
    LogEvent("IAP_Purchase_Complete");
}
void AnalyticsHandlerHelper::Store_Purchase_Initiate(const std::string&, bool, const std::string&, const std::string&,
                                                     AnalyticsCommonData*) {
    LogEvent("Store_Purchase_Initiate");
}
void AnalyticsHandlerHelper::Store_Purchase_Complete(bool, bool, const std::string&, const std::string&,
                                                     const std::string&, const JsonMarketData::VaskMarketItemBuy*, bool,
                                                     bool, AnalyticsCommonData*) {
    LogEvent("Store_Purchase_Complete");
}
void AnalyticsHandlerHelper::Seasonpass_Purchase(bool, const std::string&, const JsonMarketData::VaskMarketItemBuy*,
                                                 AnalyticsCommonData*) {
    LogEvent("Seasonpass_Purchase");
}
void AnalyticsHandlerHelper::Pay_Wall(const std::string&, AnalyticsCommonData*) { LogEvent("Pay_Wall"); }
void AnalyticsHandlerHelper::Racecase_Unlock(const LastUnlockedChestInfo&, AnalyticsCommonData*) {
    LogEvent("Racecase_Unlock");
}
void AnalyticsHandlerHelper::Racecase_Unlock_Reward(const LastUnlockedChestInfo&, AnalyticsCommonData*) {
    LogEvent("Racecase_Unlock_Reward");
}
void AnalyticsHandlerHelper::Earn_Inventory_Item(const std::string&, AnalyticsCommonData*) {
    LogEvent("Earn_Inventory_Item");
}
void AnalyticsHandlerHelper::Spent_Inventory_Item(const std::string&, AnalyticsCommonData*) {
    LogEvent("Spent_Inventory_Item");
}
void AnalyticsHandlerHelper::Daily_Reward(const DailyLoginData&, const RewardItem&, const std::string&,
                                          AnalyticsCommonData*) {
    LogEvent("Daily_Reward");
}
void AnalyticsHandlerHelper::Inbox_Msg(bool, bool, bool, const std::string&, const std::string&, const std::string&,
                                       AnalyticsCommonData*) {
    LogEvent("Inbox_Msg");
}
void AnalyticsHandlerHelper::Interstitial_Ads(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("Interstitial_Ads");
}
void AnalyticsHandlerHelper::Ad_Screen_Details(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("Ad_Screen_Details");
}
void AnalyticsHandlerHelper::Ad_Click(const std::string&, bool, AnalyticsCommonData*) { LogEvent("Ad_Click"); }
void AnalyticsHandlerHelper::Ad_Watched(const std::string&, bool, AnalyticsCommonData*) { LogEvent("Ad_Watched"); }
void AnalyticsHandlerHelper::Inbox_Reward(AnalyticsCommonData*) { LogEvent("Inbox_Reward"); }
void AnalyticsHandlerHelper::Racecase_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Racecase_Inventory_Details");
}
void AnalyticsHandlerHelper::Training_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Training_Inventory_Details");
}
void AnalyticsHandlerHelper::Physique_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Physique_Inventory_Details");
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Physique_Superstar_Inventory");
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory_One(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Physique_Superstar_Inventory_One");
}
void AnalyticsHandlerHelper::Physique_Superstar_Inventory_Two(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Physique_Superstar_Inventory_Two");
}
void AnalyticsHandlerHelper::Insignia_Inventory_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Insignia_Inventory_Details");
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Insignia_Superstar_Inventory");
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory_One(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Insignia_Superstar_Inventory_One");
}
void AnalyticsHandlerHelper::Insignia_Superstar_Inventory_Two(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Insignia_Superstar_Inventory_Two");
}

void AnalyticsHandlerHelper::Superstar_Unlock(const std::string&, const MySuperStar*, bool, AnalyticsCommonData*) {
    LogEvent("Superstar_Unlock");
}
void AnalyticsHandlerHelper::Superstar_Roaster(bool, bool, bool, bool, const MySuperStar*, AnalyticsCommonData*) {
    LogEvent("Superstar_Roaster");
}
void AnalyticsHandlerHelper::Quality_Upgarde(const MySuperStar&, const LastQualityLevelComponet&,
                                             AnalyticsCommonData*) {
    LogEvent("Quality_Upgarde");
}
void AnalyticsHandlerHelper::Training_Kit_Upgrade(const MySuperStar&, const LastTrainingLevelComponet&,
                                                  const TrainingLevelConfig*, int, AnalyticsCommonData*) {
    LogEvent("Training_Kit_Upgrade");
}
void AnalyticsHandlerHelper::Training_Kit_Upgrade_Details(const MySuperStar&, const LastTrainingLevelComponet&,
                                                          const std::vector<GameItem>&, AnalyticsCommonData*) {
    LogEvent("Training_Kit_Upgrade_Details");
}
void AnalyticsHandlerHelper::Ability_Upgrade(const MySuperStar&, const MyAbility&, AnalyticsCommonData*) {
    LogEvent("Ability_Upgrade");
}
void AnalyticsHandlerHelper::Stamina_Refill(const MySuperStar&, const StaminaData&, AnalyticsCommonData*) {
    LogEvent("Stamina_Refill");
}
void AnalyticsHandlerHelper::Upgrade_Screen_Details(const std::string&, AnalyticsCommonData*) {
    LogEvent("Upgrade_Screen_Details");
}
void AnalyticsHandlerHelper::Superstar_Bike_Status(const std::string&, const std::string&, const MySuperStar&,
                                                   AnalyticsCommonData*) {
    LogEvent("Superstar_Bike_Status");
}
void AnalyticsHandlerHelper::Superstar_Bike_Repair(const std::string&, const std::string&, const std::string&,
                                                   const MySuperStar&, const std::string&, const std::string&,
                                                   const std::string&, const std::string&, const std::string&,
                                                   const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("Superstar_Bike_Repair");
}
void AnalyticsHandlerHelper::Player_Levelup_Reward(bool, bool, AnalyticsCommonData*) {
    LogEvent("Player_Levelup_Reward");
}
void AnalyticsHandlerHelper::Superstar_Upgrade(AnalyticsCommonData*) { LogEvent("Superstar_Upgrade"); }

void AnalyticsHandlerHelper::League_Promotion(const NewLeagueSystem::League_tiersItem&,
                                              const NewLeagueSystem::League_tiersItem&, AnalyticsCommonData*) {
    LogEvent("League_Promotion");
}
void AnalyticsHandlerHelper::Seasonpass_Tier_Up(AnalyticsCommonData*) { LogEvent("Seasonpass_Tier_Up"); }
void AnalyticsHandlerHelper::League_Milestone_Reward(const std::string&, AnalyticsCommonData*) {
    LogEvent("League_Milestone_Reward");
}
void AnalyticsHandlerHelper::Season_Tierup_Reward(AnalyticsCommonData*) { LogEvent("Season_Tierup_Reward"); }
void AnalyticsHandlerHelper::Season_End_Reward(AnalyticsCommonData*) { LogEvent("Season_End_Reward"); }
void AnalyticsHandlerHelper::Challenges_Progression(const Challenge&, int, int, AnalyticsCommonData*) {
    LogEvent("Challenges_Progression");
}
void AnalyticsHandlerHelper::Challenge_Reward(const FetchSeasonStaticDataChallenge&, int, AnalyticsCommonData*) {
    LogEvent("Challenge_Reward");
}

void AnalyticsHandlerHelper::Campaign_Energy(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Campaign_Energy");
}
void AnalyticsHandlerHelper::Campaign_Energy_Popup(bool, AnalyticsCommonData*) { LogEvent("Campaign_Energy_Popup"); }
void AnalyticsHandlerHelper::Act_Select_Details(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent("Act_Select_Details");
}
void AnalyticsHandlerHelper::Campaign_Narration(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent("Campaign_Narration");
}
void AnalyticsHandlerHelper::Campaign_Race_Unlock(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Campaign_Race_Unlock");
}
void AnalyticsHandlerHelper::Campaign_Unlock_Details(bool, const std::string&, AnalyticsCommonData*) {
    LogEvent("Campaign_Unlock_Details");
}
void AnalyticsHandlerHelper::Modes_Unlock(bool, const std::string&, AnalyticsCommonData*) { LogEvent("Modes_Unlock"); }
void AnalyticsHandlerHelper::Act_Unlock_Details(const std::string&, const std::string&, const std::string&,
                                                AnalyticsCommonData*) {
    LogEvent("Act_Unlock_Details");
}
void AnalyticsHandlerHelper::Chapter_Unlock_Details(const std::string&, const std::string&, AnalyticsCommonData*) {
    LogEvent("Chapter_Unlock_Details");
}
void AnalyticsHandlerHelper::Ftue_Stage(int, const std::string&, AnalyticsCommonData*) { LogEvent("FTUE_States"); }
void AnalyticsHandlerHelper::Campaign_FTUE(const std::string&, AnalyticsCommonData*) { LogEvent("Campaign_FTUE"); }
void AnalyticsHandlerHelper::FTUE_Savepoint_1(const std::string&, AnalyticsCommonData*) {
    LogEvent("FTUE_Savepoint_1");
}
void AnalyticsHandlerHelper::FTUE_Savepoint_2(const std::string&, AnalyticsCommonData*) {
    LogEvent("FTUE_Savepoint_2");
}
void AnalyticsHandlerHelper::FTUE_Savepoint_3(const std::string&, AnalyticsCommonData*) {
    LogEvent("FTUE_Savepoint_3");
}
void AnalyticsHandlerHelper::FTUE_Savepoint_4(const std::string&, AnalyticsCommonData*) {
    LogEvent("FTUE_Savepoint_4");
}

// Events leave the device once there is a dispatcher for them.
void AnalyticsHandlerHelper::LogEvent(const char*) {}
