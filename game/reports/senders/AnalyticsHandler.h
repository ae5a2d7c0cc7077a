#pragma once
// Hands every analytics event to the services that send it.
#include "engine/core/Event.h"
#include "engine/core/Names.h"

#include <string>
#include <vector>

namespace OzyX::AnalyticsHandler {

// The names, odd spellings included, are those on the wire.
NAMED_ENUM(EventType, Game_First_Open, Game_Launch, Splash_Screen, Ingame_Loading_Screen, Home_Screen,
           User_Journey_Funel, IAP_Purchase_Initiate, IAP_Purchase_Complete, Store_Purchase_Initiate,
           Store_Purchase_Complete, Seasonpass_Purchase, Pay_Wall, Race_Match_Making, Race_Start, Race_End,
           Race_End_Details, Race_Action_Details, Race_End_Result_Details, Opp_Superstar_Class, Race_Quit,
           Racecase_Unlock, Earn_Inventory_Item, Spent_Inventory_Item, Challenges_Progression, League_Promotion,
           Seasonpass_Tier_Up, Race_End_Reward, Season_End_Reward, League_Milestone_Reward, Season_Tierup_Reward,
           Challenge_Reward, Daily_Reward, Player_Levelup_Reward, Racecase_Unlock_Reward, Inbox_Reward,
           Superstar_Unlock, Superstar_Upgrade, Superstar_Roaster, Quality_Upgarde, Training_Kit_Upgrade,
           Training_Kit_Upgrade_Details, Ability_Upgrade, Stamina_Refill, Inbox_Msg, User_Login, Popup_Action,
           Admin_Message, Ad_Click, Ad_Watched, User_Profile, User_Profile_Racemode_Info, Interrupt_Details, App_Kill,
           App_Remove, App_Clear_Data, App_Update, OS_Update, Device_Details, Race_End_Ftue, FTUE_States,
           FTUE_Savepoint_1, FTUE_Savepoint_2, FTUE_Savepoint_3, FTUE_Savepoint_4, FTUE_Savepoint_5, FTUE_Savepoint_6,
           FTUE_Savepoint_7, FTUE_Savepoint_8, FTUE_Savepoint_9, Upgrade_Screen_Details, Interstitial_Ads,
           Ad_Screen_Details, App_Pause_Status, Campaign_FTUE, Campaign_Race_Unlock, Superstar_Bike_Status,
           Superstar_Bike_Repair, Campaign_Narration, Racecase_Inventory_Details, Training_Inventory_Details,
           Physique_Inventory_Details, Physique_Superstar_Inventory, Physique_Superstar_Inventory_One,
           Physique_Superstar_Inventory_Two, Insignia_Inventory_Details, Insignia_Superstar_Inventory,
           Insignia_Superstar_Inventory_One, Insignia_Superstar_Inventory_Two, Campaign_Energy, Campaign_Energy_Popup,
           Campaign_Unlock_Details, Act_Unlock_Details, Chapter_Unlock_Details, Act_Select_Details, Screen_Vistit,
           Button_Clicked, Modes_Unlock, Session_End)

constexpr std::size_t ParameterCount = 21;

// The values are param1 to param21; missing ones are sent empty.
void LogEvent(EventType eventType, std::vector<std::string> parameters);
void PrintDebug(EventType eventType, const std::vector<std::string>& parameters); // while logs are shown

// No event is sent while one exists: for screens that are only built anew.
class Silence {
public:
    Silence() { ++s_count; }
    ~Silence() { --s_count; }
    Silence(const Silence&) = delete;
    Silence& operator=(const Silence&) = delete;
    static bool IsOn() { return s_count > 0; }

private:
    static inline int s_count = 0;
};

// An event as it is sent: the name, then param1 to param22, each at its number.
using SentEvent = std::vector<std::string>;
inline engine::Event<const SentEvent&> OnEventSent;

using NamedValues = std::vector<std::pair<std::string, std::string>>; // param1, param2...
NamedValues NameValues(const SentEvent& event, bool withEmpty);

} // namespace OzyX::AnalyticsHandler
