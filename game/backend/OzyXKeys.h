#pragma once
// The keys of the server's events. Their verbs and paths stand in assets/MappedEventData.json.

namespace VaskCustomEventKeys {

struct OzyXKeys {
    static constexpr const char* EVENT_UPGRADE_SUPERSTAR_QUALITY = "UpgradeSuperstarQuality";
    static constexpr const char* EVENT_TRAIN_A_CHARACTER = "TrainACharacter";
    static constexpr const char* EVENT_UPGRADE_SUPERSTAR_ABILITY = "UpgradeSuperstarAbility";
    static constexpr const char* EVENT_REFILL_STAMINA = "RefillStamina";
    static constexpr const char* EVENT_GET_STATS_INFO_FOR_UPGRADE = "GetStatsInfoForUpgrade";
    static constexpr const char* EVENT_GET_ATTRIBUTES_10 = "GetAttributes";
    static constexpr const char* EVENT_GET_ATTRIBUTES_CUSTOM = "GetCustomAttributes";
    static constexpr const char* EVENT_CURRENT_LEAGUES_DETAILS = "CurrentLeaguesDetails";
    static constexpr const char* EVENT_ALL_LEAGUES_DETAILS = "AllLeaguesDetails";
    static constexpr const char* EVENT_SEASON_DETAILS = "SeasonDetails";
    static constexpr const char* EVENT_SEASON_LIST_DETAILS = "SeasonListDetails";
    static constexpr const char* EVENT_UPDATE_LEAGUE = "UpdateLeague";
    static constexpr const char* EVENT_LEADERBOARD = "Leaderboard";
    static constexpr const char* EVENT_CHARACTOR_CONFIG = "CharectorConfig";
    static constexpr const char* EVENT_FETCH_SEASON_STATIC_DATA = "FetchSeasonStaticData";
    static constexpr const char* EVENT_CLAIM_MILESTONE_REWARDS = "ClaimMilestoneRewards";
    static constexpr const char* EVENT_FETCH_USERS_SEASON_PROGRESSION = "FetchUsersSeasonProgression";
    static constexpr const char* EVENT_CLAIM_CHALLENGE_REWARDS = "ClaimChallengeRewards";
    static constexpr const char* EVENT_CLAIM_DAILY_REWARDS = "ClaimDailyRewards";
    static constexpr const char* EVENT_SET_USERS_CHALLENGE_PROGRESSION = "SetUsersChallengeProgression";
    static constexpr const char* EVENT_FETCH_USER_ENERGY = "FetchUserEnergy";
    static constexpr const char* EVENT_GET_DAILY_REWARDS = "GetDailyRewards";
    static constexpr const char* EVENT_UPDATE_USER = "UpdateUser";
    static constexpr const char* EVENT_CHARACTER_SELECTION = "CharacterSelection";
    static constexpr const char* EVENT_UPDATE_PROFILE = "UpdateProfile";
    static constexpr const char* EVENT_PLAYERPROFILE = "PlayerProfile";
    static constexpr const char* EVENT_PLAYER_INVENTORY = "PlayerInventory";
    static constexpr const char* EVENT_GET_WALLET = "GetWallet";
    static constexpr const char* EVENT_GET_ENERGY_STORE = "GetEnergyStore";
    static constexpr const char* EVENT_ENERGY_PURCHASE = "EnergyPurchase";
    static constexpr const char* EVENT_SUPER_STAR_ABILITY_UPGRADE = "SuperstarAbilityUpgrade";
    static constexpr const char* EVENT_GET_USER_SCORE = "GetUserScore";
    static constexpr const char* EVENT_SUPERSTAR_LEVEL_UPGRADE_INFO = "SuperstarLevelUpgradeInfo";
    static constexpr const char* EVENT_SUPERSTAR_STAR_LEVEL_UPGRADE = "SuperstarStarLevelUpgrade";
    static constexpr const char* EVENT_SUPERSTAR_XP_LEVEL_UPGRADE = "SuperstarXPLevelUpgrade";
    static constexpr const char* EVENT_SUPERSTAR_TRAINING = "SuperstarTraining";
    static constexpr const char* EVENT_SUPERSTAR_GEAR_UPGRADE = "SuperstarGearUpgrade";
    static constexpr const char* EVENT_LIST_RACE = "ListRace";
    static constexpr const char* EVENT_RETRIEVE_RACE_BY_RACE_ID = "RetrieveRaceByRaceId";
    static constexpr const char* EVENT_MATCH_MAKING_API = "MatchmakingAPI";
    static constexpr const char* EVENT_START_RACE = "StartRace";
    static constexpr const char* EVENT_END_RACE = "EndRace";
    static constexpr const char* EVENT_RACE_END_AD_REWARD_API = "RaceEndADRewardAPI";
    static constexpr const char* EVENT_FETCH_RACE_CASE = "FetchRaceCase";
    static constexpr const char* EVENT_OPEN_RACE_CASE = "OpenRaceCase";
    static constexpr const char* EVENT_LEAGUE_USER_PROGRESSION = "LeagueUserProgression";
    static constexpr const char* EVENT_DELETE_USER = "DeleteUser";
    static constexpr const char* EVENT_BIKE_REPAIR = "BikeRepair";
    static constexpr const char* EVENT_RACE_CHEST_USER_LIST = "RaceChestUserList";
    static constexpr const char* EVENT_BUY_RACE_CHEST = "BuyRaceChest";
    static constexpr const char* EVENT_UNLOCK_MANUAL_RACE_CHEST = "UnlockManualRaceChest";
    static constexpr const char* EVENT_INBOX_LIST_INBOX_MESSAGES = "ListInboxMessages";
    static constexpr const char* EVENT_INBOX_MARK_MESSAGE_AS_READ = "MarkMessageAsRead";
    static constexpr const char* EVENT_INBOX_CLAIM_REWARD_IN_MESSAGE = "ClaimRewardInMessage";
    static constexpr const char* EVENT_INBOX_DELETE_MESSAGE = "DeleteMessage";
    static constexpr const char* EVENT_STORE_BUY_MARKET_ITEM = "BuyMarketItem";
    static constexpr const char* EVENT_STORE_USER_MARKET_STATE = "GetUserMarketState";
    static constexpr const char* EVENT_BUY_SEASON_PASS = "BuySeasonPass";
    static constexpr const char* EVENT_BUY_RECOMMENDED_PACK = "BuyRecommendedPack";
    static constexpr const char* EVENT_SAVE_SERVER_SIDE_PLAYER_PREF = "SaveServerSidePlayerPref";
    static constexpr const char* EVENT_READ_SERVER_SIDE_PLAYER_PREF = "ReadServerSidePlayerPref";
    static constexpr const char* EVENT_SET_FTUE_STATUS = "SetFTUEStatus";
    static constexpr const char* EVENT_CLAIM_LEVEL_UP_REWARD = "ClaimLevelUpReward";
    static constexpr const char* EVENT_CAMPAIGN_START_RACE = "CampaignStartRace";
    static constexpr const char* EVENT_CAMPAIGN_END_RACE = "CampaignEndRace";
    static constexpr const char* EVENT_CAMPAIGN_GET_CAMPAIGN_PROGRESS = "CampaignGetCampaignProgress";
    static constexpr const char* EVENT_CAMPAIGN_DELETE_PROGRESS = "CampaignDeleteProgress";
    static constexpr const char* EVENT_CAMPAIGN_SHORT_PROGRESS = "CampaignShortProgress";
    static constexpr const char* EVENT_CAMPAIGN_GET_ENERGY = "FetchEnergy";
};

} // namespace VaskCustomEventKeys
