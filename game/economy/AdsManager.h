#pragma once
// The game's one way to advertisements. A rewarded video calls back only when it was watched to its end.
#include "engine/core/Event.h"
#include "engine/core/Names.h"

#include <functional>

NAMED_ENUM(AdPlacements, RaceCase_Wooden, Store_Free_Stamina, Daily_Login_7Days, Result_Screen, Race_End, Free_Cash,
           Free_Coins, Bike_Repair, Free_Energy)

class AdsManager {
public:
    static inline engine::Event<> OnAdAboutToStart;
    static inline engine::Event<> OnAdDone; // twice for a video that was watched: for the reward, and for its end

    static bool IsAdAvailable(AdPlacements aAdPlacementName);
    static void ShowRewardedAd(AdPlacements aAdPlacementName, std::function<void()> aShowAdResult);
};
