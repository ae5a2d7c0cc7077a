#pragma once
// The game's wrapper of the advertising service. When and where advertisements are offered is AdsManager's business.
#include "AdNetwork.h"
#include "engine/core/Component.h"

class KvIronSourceManager : public engine::Component {
public:
    static KvIronSourceManager& Instance();     // made at its first use
    static inline engine::Event<bool> OnClosed; // whether it was a rewarded one

    static std::string GetAdvertiserId() { return AdNetwork::GetAdvertiserId(); }
    void LoadInterstitial() { m_isInterstitialLoaded = true; }
    bool isInterstitialAvailable(const std::string& placementName) const;
    void ShowInterstitial(const std::string& placementName);
    bool isRewardedVideoAvailable(const std::string& placementName) const;
    double GetWait(const std::string& placementName) const { return m_network.GetWait(placementName); } // seconds
    // Calls back once, and only when the video was watched to its end.
    void ShowRewardedVideo(const std::string& placementName,
                           std::function<void(const RewardedVideoPlacement&)> rewardedVideoResult);

private:
    AdNetwork m_network;
    bool m_isInterstitialLoaded = true;
};
