#pragma once
// The file of miscellaneous values.
#include "GameItem.h"
#include "StaticFile.h"

#include <optional>
#include <vector>

namespace ApiResponse {

struct Race_Interstitial_Ads {
    int gap_between_races = 0;
    int new_user_no_ads_days = 0;
    FIELDS(gap_between_races, new_user_no_ads_days)
};

struct Interstitial_Ads_Delay {
    int launchDelay = 0; // seconds, as the next two
    int delayBetweenTwoAds = 0;
    int delayAfterRewarded = 0;
    bool payingUserAds = false;
    bool isActive = false;
    FIELDS(launchDelay, delayBetweenTwoAds, delayAfterRewarded, payingUserAds, isActive)
};

struct Ad_Data {
    std::optional<Race_Interstitial_Ads> race_interstitial_ads;
    std::optional<Interstitial_Ads_Delay> interstitial_ads_delay;
    FIELDS(race_interstitial_ads, interstitial_ads_delay)
};

struct MiscData {
    std::optional<std::vector<GameItem>> power_rating; // multipliers by name
    int dumb_ai_match_count = 0;
    std::optional<Ad_Data> ad_data;
    int pvp_unlock_level = 0;
    FIELDS(power_rating, dumb_ai_match_count, ad_data, pvp_unlock_level)
};

using JsonMiscData = StaticFile<MiscData>;

} // namespace ApiResponse
