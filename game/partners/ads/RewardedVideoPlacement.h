#pragma once
#include <string>

// What watching one video to its end brings, as the advertising service says.
struct RewardedVideoPlacement {
    std::string placementName, rewardName;
    int rewardAmount = 0;
};
