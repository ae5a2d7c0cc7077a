#pragma once
// Stands in for an advertising service: everybody sees boards of the game's own sponsors. As with a real one, a video
// may fail, be closed early, or be used up for the hour.
#include "RewardedVideoPlacement.h"
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

#include <functional>
#include <map>
#include <vector>

class AdNetwork {
public:
    struct Report { // of one video: that it failed, or the others in this order
        std::function<void()> onFailed{}, onShown{};
        std::function<void(const RewardedVideoPlacement&)> onRewarded{}; // it has a reward, and was seen to its end
        std::function<void()> onClosed{};
    };
    void Show(const std::string& placement, bool isRewarded, const Report& report);
    static std::string GetAdvertiserId(); // of this installation; it tells advertisers nothing about the player
    double GetWait(const std::string& placement) const; // seconds until the next may be shown

private:
    std::map<std::string, std::vector<engine::DateTime>> m_shown; // when, by placement; also counts a sleep
};
