#pragma once
// One method for each analytics event. The whole game reports through this list; what the events contain is put
// together in reports/events/. The last argument is the player's economy before the reported action; most callers leave
// it out.
#include "engine/core/DateTime.h"

#include <string>
#include <vector>

enum class GAME_MODE : int;
enum class RACE_MODE : int;
enum class eScenes : int;
enum class eScreens : int;
class AllVehicleManager;
class AnalyticsCommonData;
class MySuperStar;
struct Challenge;
struct DailyLoginData;
struct FetchSeasonStaticDataChallenge;
struct GameItem;
struct LastQualityLevelComponet;
struct LastTrainingLevelComponet;
struct LastUnlockedChestInfo;
struct MyAbility;
struct PurchaseResult;
struct RewardItem;
struct StaminaData;
struct TrainingLevelConfig;
namespace JsonMarketData {
struct VaskMarketItemBuy;
}
namespace NewLeagueSystem {
struct League_tiersItem;
}
namespace OzyX::AnalyticsHandler {
enum class EventType : int;
}

class AnalyticsHandlerHelper {
public:
    static inline float m_matchMakingTime = 0; // seconds that the last matchmaking took

    // Preferences that events read and write.
    static constexpr const char *APP_DATA_CLEAR_KEY = "AppDataClear", *APP_FORCE_UPDATE_FLAG = "ForceUpdateFlag",
                                *PLAYERPREF_OZY_ID = "OZY_ID", *PREV_OS_VERSION_KEY = "PrevOSVer",
                                *CURR_OS_VERSION_KEY = "CurrOSVer";

    // Launch, device and navigation
    static void Game_First_Open(const std::string& userType, bool preRegisteredUser,
                                AnalyticsCommonData* commonData = nullptr);
    static void Game_Launch(bool isFirstLaunch, AnalyticsCommonData* commonData = nullptr);
    static void Splash_Screen(bool isFirstLaunch, AnalyticsCommonData* commonData = nullptr);
    static void Ingame_Loading_Screen(bool isFromSplash, AnalyticsCommonData* commonData = nullptr);
    static void Home_Screen(AnalyticsCommonData* commonData = nullptr);
    static void User_Login(const std::string& User_Type, const std::string& User_Profile_Name,
                           AnalyticsCommonData* commonData = nullptr);
    static void App_Pause_Status(bool status, const std::string& actionTime, AnalyticsCommonData* commonData = nullptr);
    static void App_Kill(bool isInBackground, eScreens screens, AnalyticsCommonData* commonData = nullptr);
    static void App_Clear_Data(AnalyticsCommonData* commonData = nullptr);
    static void App_Update(const std::string& oldVersion, const std::string& newVersion,
                           AnalyticsCommonData* commonData = nullptr);
    static void OS_Update(AnalyticsCommonData* commonData = nullptr);
    static void Device_Details(AnalyticsCommonData* commonData = nullptr);
    static void Session_End(bool status, const std::string& actionTime, AnalyticsCommonData* commonData = nullptr);
    static void Interrupt_Details(AnalyticsCommonData* commonData = nullptr);
    static void App_Remove(AnalyticsCommonData* commonData = nullptr);
    static void User_Profile(AnalyticsCommonData* commonData = nullptr);
    static void User_Profile_Racemode_Info(AnalyticsCommonData* commonData = nullptr);
    static void Screen_Vistit(AnalyticsCommonData* commonData = nullptr);
    static void Button_Clicked(const std::string& button_Name, AnalyticsCommonData* commonData = nullptr);
    static void Popup_Action(const std::string& popupName, const std::string& screenName, const std::string& actionType,
                             AnalyticsCommonData* commonData = nullptr, const std::string& errorCode = {},
                             const std::string& callingApi = {});
    static void Admin_Message(const std::string& sourceName, const std::string& MsgAction, const std::string& MsgType,
                              AnalyticsCommonData* commonData = nullptr);

    // Races
    static void Race_Match_Making(float a_cancelTime, AnalyticsCommonData* commonData = nullptr);
    static void Race_Start(AnalyticsCommonData* commonData = nullptr);
    static void Race_End(AllVehicleManager& vehManager, AnalyticsCommonData* commonData = nullptr);
    static void Race_End_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData = nullptr);
    static void Race_Action_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData = nullptr);
    static void Race_End_Result_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData = nullptr);
    static void Opp_Superstar_Class(AllVehicleManager& vehManager, AnalyticsCommonData* commonData = nullptr);
    static void Race_End_Reward(AnalyticsCommonData* commonData = nullptr);
    static void Race_End_Ftue(AnalyticsCommonData* commonData = nullptr);
    static void Race_Quit(AnalyticsCommonData* commonData = nullptr);

    // Economy, store and advertisements
    static void IAP_Purchase_Initiate(const std::string& productId, AnalyticsCommonData* commonData = nullptr);
    static void IAP_Purchase_Complete(const PurchaseResult& aResult, AnalyticsCommonData* commonData = nullptr);
    static void Store_Purchase_Initiate(const std::string& itemIdItemNameItemCategory,
                                        bool isInsufficientCurrencyPopupShown, const std::string& source,
                                        const std::string& featuredSuperstarName,
                                        AnalyticsCommonData* commonData = nullptr);
    static void Store_Purchase_Complete(bool isSuccess, bool isDailyStoreItem,
                                        const std::string& itemIdItemNameItemCategory, const std::string& source,
                                        const std::string& itemQuantity, const JsonMarketData::VaskMarketItemBuy* data,
                                        bool isCharacterLiquidated, bool isStaminaPackLiquidated,
                                        AnalyticsCommonData* commonData = nullptr);
    static void Seasonpass_Purchase(bool isSuccess, const std::string& itemId,
                                    const JsonMarketData::VaskMarketItemBuy* data,
                                    AnalyticsCommonData* commonData = nullptr);
    static void Pay_Wall(const std::string& currencyNameAndAmount, AnalyticsCommonData* commonData = nullptr);
    static void Racecase_Unlock(const LastUnlockedChestInfo& aChestInfo, AnalyticsCommonData* commonData = nullptr);
    static void Racecase_Unlock_Reward(const LastUnlockedChestInfo& aChestInfo,
                                       AnalyticsCommonData* commonData = nullptr);
    static void Earn_Inventory_Item(const std::string& a_sourceName, AnalyticsCommonData* commonData = nullptr);
    static void Spent_Inventory_Item(const std::string& a_sinkName, AnalyticsCommonData* commonData = nullptr);
    static void Daily_Reward(const DailyLoginData& aDailyLoginData, const RewardItem& attribs, const std::string& aType,
                             AnalyticsCommonData* commonData = nullptr);
    static void Inbox_Msg(bool isReceived, bool read, bool click_Action, const std::string& remaining_Expire_Time,
                          const std::string& inbox_Type, const std::string& message_ID,
                          AnalyticsCommonData* commonData = nullptr);
    static void Interstitial_Ads(const std::string& sourceName, const std::string& screenName,
                                 AnalyticsCommonData* commonData = nullptr);
    static void Ad_Screen_Details(const std::string& sourceName, const std::string& screenName,
                                  AnalyticsCommonData* commonData = nullptr);
    static void Ad_Click(const std::string& source, bool ad_ClickSuccess, AnalyticsCommonData* commonData = nullptr);
    static void Ad_Watched(const std::string& source, bool ad_WatchedSuccess,
                           AnalyticsCommonData* commonData = nullptr);
    static void Inbox_Reward(AnalyticsCommonData* commonData = nullptr);
    static void Racecase_Inventory_Details(bool status, const std::string& actionTime,
                                           AnalyticsCommonData* commonData = nullptr);
    static void Training_Inventory_Details(bool status, const std::string& actionTime,
                                           AnalyticsCommonData* commonData = nullptr);
    static void Physique_Inventory_Details(bool status, const std::string& actionTime,
                                           AnalyticsCommonData* commonData = nullptr);
    static void Physique_Superstar_Inventory(bool status, const std::string& actionTime,
                                             AnalyticsCommonData* commonData = nullptr);
    static void Physique_Superstar_Inventory_One(bool status, const std::string& actionTime,
                                                 AnalyticsCommonData* commonData = nullptr);
    static void Physique_Superstar_Inventory_Two(bool status, const std::string& actionTime,
                                                 AnalyticsCommonData* commonData = nullptr);
    static void Insignia_Inventory_Details(bool status, const std::string& actionTime,
                                           AnalyticsCommonData* commonData = nullptr);
    static void Insignia_Superstar_Inventory(bool status, const std::string& actionTime,
                                             AnalyticsCommonData* commonData = nullptr);
    static void Insignia_Superstar_Inventory_One(bool status, const std::string& actionTime,
                                                 AnalyticsCommonData* commonData = nullptr);
    static void Insignia_Superstar_Inventory_Two(bool status, const std::string& actionTime,
                                                 AnalyticsCommonData* commonData = nullptr);

    // Superstars
    static void Superstar_Unlock(const std::string& a_sourceName, const MySuperStar* a_superStar, bool a_liquidation,
                                 AnalyticsCommonData* commonData = nullptr);
    static void Superstar_Roaster(bool a_upgraeClick, bool a_characterClick, bool a_stamina, bool a_isFind,
                                  const MySuperStar* a_selectedSuperStar, AnalyticsCommonData* commonData = nullptr);
    static void Quality_Upgarde(const MySuperStar& a_superStar, const LastQualityLevelComponet& a_previousValues,
                                AnalyticsCommonData* commonData = nullptr);
    static void Training_Kit_Upgrade(const MySuperStar& a_superStar, const LastTrainingLevelComponet& a_previousValues,
                                     const TrainingLevelConfig* a_trainingConfig, int a_totalXp,
                                     AnalyticsCommonData* commonData = nullptr);
    static void Training_Kit_Upgrade_Details(const MySuperStar& a_superStar,
                                             const LastTrainingLevelComponet& a_previousValues,
                                             const std::vector<GameItem>& a_currencyUsed,
                                             AnalyticsCommonData* commonData = nullptr);
    static void Ability_Upgrade(const MySuperStar& a_superStar, const MyAbility& a_ability,
                                AnalyticsCommonData* commonData = nullptr);
    static void Stamina_Refill(const MySuperStar& a_superStar, const StaminaData& a_stamina,
                               AnalyticsCommonData* commonData = nullptr);
    static void Upgrade_Screen_Details(const std::string& sourceName, AnalyticsCommonData* commonData = nullptr);
    static void Superstar_Bike_Status(const std::string& indicator_Percentage, const std::string& screenName,
                                      const MySuperStar& a_superStar, AnalyticsCommonData* commonData = nullptr);
    static void Superstar_Bike_Repair(const std::string& repair_Type, const std::string& Currency_Name,
                                      const std::string& quantity, const MySuperStar& a_superStar,
                                      const std::string& initial_Percentages, const std::string& max_Upgrade_percentage,
                                      const std::string& bike_Type, const std::string& upgrade_After_Race,
                                      const std::string& repair_Source, const std::string& repairCount,
                                      const std::string& sink, AnalyticsCommonData* commonData = nullptr);
    static void Player_Levelup_Reward(bool a_levelUp, bool a_claimed, AnalyticsCommonData* commonData = nullptr);
    static void Superstar_Upgrade(AnalyticsCommonData* commonData = nullptr);

    // Leagues, seasons and challenges
    static void League_Promotion(const NewLeagueSystem::League_tiersItem& a_currentTier,
                                 const NewLeagueSystem::League_tiersItem& a_prevTier,
                                 AnalyticsCommonData* commonData = nullptr);
    static void Seasonpass_Tier_Up(AnalyticsCommonData* commonData = nullptr);
    static void League_Milestone_Reward(const std::string& a_name, AnalyticsCommonData* commonData = nullptr);
    static void Season_Tierup_Reward(AnalyticsCommonData* commonData = nullptr);
    static void Season_End_Reward(AnalyticsCommonData* commonData = nullptr);
    static void Challenges_Progression(const Challenge& a_Challenges, int completeCount, int totalCount,
                                       AnalyticsCommonData* commonData = nullptr);
    static void Challenge_Reward(const FetchSeasonStaticDataChallenge& aChallengeData, int aRewardQuantity,
                                 AnalyticsCommonData* commonData = nullptr);

    // Campaign and tutorial
    static void Campaign_Energy(bool auto_Refill, const std::string& last_Energy_Before_Auto_Refill,
                                AnalyticsCommonData* commonData = nullptr);
    static void Campaign_Energy_Popup(bool popup_Came, AnalyticsCommonData* commonData = nullptr);
    static void Act_Select_Details(const std::string& select_Type, const std::string& power_Quantity,
                                   const std::string& actName, AnalyticsCommonData* commonData = nullptr);
    static void Campaign_Narration(const std::string& narration_Msg_ID, const std::string& tap_Msg1,
                                   const std::string& click_Skip, AnalyticsCommonData* commonData = nullptr);
    static void Campaign_Race_Unlock(bool status, const std::string& actionTime,
                                     AnalyticsCommonData* commonData = nullptr);
    static void Campaign_Unlock_Details(bool status, const std::string& actionTime,
                                        AnalyticsCommonData* commonData = nullptr);
    static void Modes_Unlock(bool status, const std::string& actionTime, AnalyticsCommonData* commonData = nullptr);
    static void Act_Unlock_Details(const std::string& act_Unlock_Details, const std::string& act_Name,
                                   const std::string& power_Quantity, AnalyticsCommonData* commonData = nullptr);
    static void Chapter_Unlock_Details(const std::string& unlocked_Level, const std::string& chapter_Name,
                                       AnalyticsCommonData* commonData = nullptr);
    static void Ftue_Stage(int a_ftueStage, const std::string& a_screenName, AnalyticsCommonData* commonData = nullptr);
    static void Campaign_FTUE(const std::string& param1, AnalyticsCommonData* commonData = nullptr);
    static void FTUE_Savepoint_1(const std::string& param1, AnalyticsCommonData* commonData = nullptr);
    static void FTUE_Savepoint_2(const std::string& param1, AnalyticsCommonData* commonData = nullptr);
    static void FTUE_Savepoint_3(const std::string& param1, AnalyticsCommonData* commonData = nullptr);
    static void FTUE_Savepoint_4(const std::string& param1, AnalyticsCommonData* commonData = nullptr);

    // Steps that are marked in the game but not reported
    static void FTUE_Savepoint_5(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void FTUE_Savepoint_6(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void FTUE_Savepoint_7(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void FTUE_Savepoint_8(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void FTUE_Savepoint_9(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Game_First_Open(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Game_Launch(bool, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Splash_Screen(bool, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Ingame_Loading_Screen(bool, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Privecy_Policy(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Home_Screen(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Click_Race(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_Start(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_End_Result_Details(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_End_Reward(AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Click_Play(const std::string&, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Game_Type_Enter(GAME_MODE, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_Mode_Enter(RACE_MODE, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Track_Selected(bool, eScenes, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Superstar_Selected(bool, const std::string&, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_Match_Making(bool, AnalyticsCommonData* = nullptr) {}
    static void User_Journey_Funel_Race_End(bool, AnalyticsCommonData* = nullptr) {}

    // What every event says of the player: param12 to param18, and param20.
    static void CreateAndInitParameter(std::vector<std::string>& parameters);
    static void CommonParam(std::vector<std::string>& parameters, const AnalyticsCommonData* commonData);
    static engine::DateTime GetCurrentTime();
    static std::vector<GameItem> GetItemsOfType(const std::vector<GameItem>& a_input, std::string_view a_type);

private:
    // The event's own values are param1 to param11; the common ones are added. See events/Values.h.
    static void LogEvent(OzyX::AnalyticsHandler::EventType type, std::vector<std::string> values = {},
                         const AnalyticsCommonData* commonData = nullptr);
};
