#pragma once
// The status codes that a reply may carry: the local ones, then the server's by feature.

namespace OzyX::ResopnseCode {

// Local and general
inline constexpr int UN_EXPLAINED_LOCAL_ERROR = -1;
inline constexpr int ZERO_CODE_ERROR = 0;
inline constexpr int SUCCESS = 200;
inline constexpr int API_ALREADY_IN_PROGRESS = 200;
inline constexpr int TIME_OUT = 7860000;
inline constexpr int NO_INTERNET = 7860001;
inline constexpr int BAD_REQUEST = 7860002;
inline constexpr int NO_DATA_FOUND = 7860003;

// Tokens and server
inline constexpr int ERR_INVALID_TOKEN = 1000004;
inline constexpr int ERR_LOGIN_SESSION_EXPIRED = 1000010;
inline constexpr int ERR_DUPLICATE_SESSION = 1000011;
inline constexpr int ERR_SERIALIZATION_ERROR = 1000098;
inline constexpr int ERR_SERVER_ERROR = 1000099;

// What the server says of the request itself, and would say again.
constexpr bool IsRefusal(int code) { return code > ERR_SERVER_ERROR && code < TIME_OUT; }

// Profile
inline constexpr int ERR_NO_PROFILE = 1100001;
inline constexpr int ERR_INVALID_MODE = 1100002;
inline constexpr int ERR_INVALID_FIELDS = 1100003;
inline constexpr int ERR_USER_PROFILE_LOCKED_OR_DELETED = 1100007;
inline constexpr int ERR_FORMAT_ERR = 1100009;
inline constexpr int ERR_USER_EXISTS = 1100010;
inline constexpr int ERR_TOKEN_EXPIRED = 1100011;
inline constexpr int ERR_FTUE_STAGE_INVALID = 1190001;

// Wallet and score
inline constexpr int ERR_INVALID_OPERATION = 1200004;
inline constexpr int ERR_INSUFFICIENT_CURRENCY = 1200005;
inline constexpr int ERR_INVALID_VAL = 1200007;
inline constexpr int ERR_INSUFFICIENT_SCORE = 1300004;

// Inventory, purchases, superstar upgrades
inline constexpr int ERR_INVALID_OPERATION_1 = 1500001;
inline constexpr int ERR_ITEM_NOT_FOUND = 1510001;
inline constexpr int ERR_DUPLICATE_ITEM = 1510002;
inline constexpr int ERR_INSUFFICIENT_UNITS = 1510005;
inline constexpr int ERR_MAX_UNITS = 1510006;
inline constexpr int ERR_GOOGLE_RECEIPT_FAILED = 1550006;
inline constexpr int ERR_ITUNES_RECEIPT_FAILED = 1550007;
inline constexpr int ERR_GOOGLE_CONFIG = 1550008;
inline constexpr int ERR_APP_CONFIG = 1550009;
inline constexpr int ERR_PURCHASE_COUNT = 1550010;
inline constexpr int ERR_DUPLICATE_ORDER = 1550011;
inline constexpr int ERR_UPGRADE_NOT_ALLOWED = 1560009;
inline constexpr int ERR_MAX_QUALITY_LEVEL = 1590001;
inline constexpr int ERR_INSUFFICIENT_TRAINING_LEVEL = 1590002;
inline constexpr int ERR_TRAINING_CARD_NOT_FOUND = 1590003;
inline constexpr int ERR_INCORRECT_TRAINING_CARDS = 1590004;
inline constexpr int ERR_MAX_TRAINING_LEVEL = 1590005;
inline constexpr int ERR_MAX_ABILITY_LEVEL = 1590006;
inline constexpr int ERR_INSUFFICIENT_QUALITY_LEVEL = 1590007;
inline constexpr int ERR_INVALID_ABILITY = 1590008;
inline constexpr int ERR_INSUFFICIENT_STAMINA = 1590009;
inline constexpr int ERR_NO_REFILL_COUNT = 1590010;
inline constexpr int ERR_MAX_STAMINA_EXIST = 1590011;
inline constexpr int ERR_STATS_CONFIG_NOT_FOUND = 1590012;

// Notifications
inline constexpr int ERR_INVALID_TOKEN_1 = 1800003;
inline constexpr int ERR_INVALID_CARRIER = 1800005;

// Social network
inline constexpr int ERR_INVALID_FB_CREDENTIALS = 2000001;
inline constexpr int ERR_ACCESS_TOKEN_EXPIRED = 2000002;
inline constexpr int ERR_USER_PERMISSION_REQUIRED = 2000003;
inline constexpr int ERR_FRIEND_REQUEST_ERROR = 2000004;
inline constexpr int ERR_NO_DEVICE_ID = 2000005;

// Milestones
inline constexpr int ERR_MILESTONE_NOT_FOUND = 2100001;
inline constexpr int ERR_USER_NOT_ELIGIBLE = 2100002;
inline constexpr int ERR_INVALID_REWARD_TYPE = 2100003;
inline constexpr int ERR_REWARD_ALREADY_CLAIMED = 2100004;

// Energy
inline constexpr int ERR_ENERGY_NOT_FOUND = 2200001;
inline constexpr int ERR_DUPLICATE_ENERGY = 2200002;
inline constexpr int ERR_INSUFFICIENT_ENERGY = 2200004;
inline constexpr int ERR_CONSUME_ENERGY_NOT_GIVEN = 2200005;

// Inbox
inline constexpr int ERR_NO_MSG_ID = 2900001;
inline constexpr int ERR_ALREADY_CLAIMED = 2900002;
inline constexpr int ERR_IS_INFO_MESSAGE = 2900003;
inline constexpr int ERR_NO_REWARD_ID = 2900004;

// Daily rewards
inline constexpr int ERR_REWARD_ALREADY_CLAIMED_ = 3000005;
inline constexpr int ERR_BACK_DATE_CLAIM_DISABLED = 3000006;

// Storage and leagues
inline constexpr int ERR_MISSING_KEY = 3100001;
inline constexpr int ERR_MISSING_ID = 3100002;
inline constexpr int ERR_MISSING_LEAGUE = 3100003;
inline constexpr int ERR_NOT_FOUND = 3100004;
inline constexpr int ERR_KEY_NOT_FOUND = 3100006;
inline constexpr int ERR_MISSING_ID_1 = 3100007;
inline constexpr int ERR_USER_NOT_FOUND = 3100008;
inline constexpr int ERR_ALREADY_ADDED = 3100011;
inline constexpr int ERR_NOT_FOUND_1 = 3100012;
inline constexpr int ERR_INVALID_ID = 3100013;
inline constexpr int ERR_EMPTY_LEADERBOARD = 3100014;

// Challenges
inline constexpr int ERR_INVALID_CHALLENGE_ID = 5000003;
inline constexpr int ERR_NO_CHALLENGE_PROGRESSION = 5000004;
inline constexpr int ERR_CHALLENGE_NOT_COMPLETE = 5000005;
inline constexpr int ERR_REWARD_ALREADY_CLAIMED_1 = 5000006;
inline constexpr int ERR_CHALLENGE_PROGRESSION_MISMATCH = 5000007;

// Race chests
inline constexpr int ERR_LOOTBOX_NOT_FOUND = 5100001;
inline constexpr int ERR_CANNOT_UNLOCK_LOOTBOX = 5100002;
inline constexpr int ERR_UNLOCK_TIME_NOT_ARRIVED = 5100003;
inline constexpr int ERR_LOOTBOX_QUEUE_FULL = 5100004;
inline constexpr int ERR_INVALID_QUEUE_ITEM_ID = 5100005;

// Market
inline constexpr int ERR_INVALID_MARKET_ID = 5200001;
inline constexpr int ERR_INVALID_MARKET_SLOT_ID = 5200002;
inline constexpr int ERR_MAX_BUY_COUNT = 5200003;
inline constexpr int ERR_BUY_TIMER_RUNNING = 5200004;

// Races
inline constexpr int ERR_RACE_NOT_FOUND = 5300001;
inline constexpr int ERR_INVALID_PLAYER_LIST = 5300002;
inline constexpr int ERR_INVALID_PLAYER_COUNT = 5300003;
inline constexpr int ERR_ELIGIBILITY_NOT_MATCHED = 5300004;
inline constexpr int ERR_MATCH_NOT_FOUND = 5300005;

// Seasons
inline constexpr int ERR_SEASON_NOT_FOUND = 5400001;
inline constexpr int ERR_SEASON_NOT_STARTED = 5400002;
inline constexpr int ERR_SEASON_EXPIRED = 5400003;
inline constexpr int ERR_SEASON_TIME_ERROR = 5400004;
inline constexpr int ERR_MISSING_CHALLENGES_DATA = 5400005;

// Campaign
inline constexpr int ERR_RACE_CONFIG_NOT_FOUND = 5500001;
inline constexpr int ERR_CHAPTER_NOT_FOUND = 5500002;
inline constexpr int ERR_ACT_NOT_FOUND = 5500003;
inline constexpr int ERR_CAMPAIGN_NOT_FOUND = 5500004;
inline constexpr int ERR_NO_ACTIVE_RACE = 5500005;

} // namespace OzyX::ResopnseCode
