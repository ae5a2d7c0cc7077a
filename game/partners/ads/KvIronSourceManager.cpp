/*
 * Passes requests for advertisements on to the network and turns its answers into the events of
 * AdsManager. A show raises OnAdAboutToStart first, and OnAdDone follows when it fails, when a
 * reward is given and when it closes. Interstitials also depend on a loaded flag, which falls when
 * one is shown and rises again when it closes, while rewarded videos depend on the wait of their
 * placement alone.
 */
#include "KvIronSourceManager.h"

#include "AdsManager.h"
#include "engine/core/World.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

KvIronSourceManager& KvIronSourceManager::Instance() {
    static Ref<KvIronSourceManager> instance;
    if (!instance) {
        Object& object = World::Get().NewObject("KvIronSourceManager");
        World::Get().KeepAcrossScenes(object);
        instance = &object.Add<KvIronSourceManager>();
    }
    return *instance;
}

bool KvIronSourceManager::isInterstitialAvailable(const std::string& placementName) const {
    return m_isInterstitialLoaded && m_network.GetWait(placementName) <= 0;
}

bool KvIronSourceManager::isRewardedVideoAvailable(const std::string& placementName) const {
    return GetWait(placementName) <= 0;
}

void KvIronSourceManager::ShowInterstitial(const std::string& placementName) {
    // The placement's wait is not looked at here, so ask isInterstitialAvailable first.
    if (!m_isInterstitialLoaded) return;
    AdsManager::OnAdAboutToStart.Raise();
    const auto onShown = [this] {
        // From here until the close, another request is turned away by the check at the top.
        m_isInterstitialLoaded = false;
        AdsManager::OnAdDone.Raise();
    };
    const auto onClosed = [this, placementName] {
        LoadInterstitial();
        AdsManager::OnAdDone.Raise();
        OnClosed.Raise(false);
        AnalyticsHandlerHelper::Interstitial_Ads(placementName, ToName(SceneController::GetCurrentScreen()));
    };
    m_network.Show(placementName, false,
                   {.onFailed = [] { AdsManager::OnAdDone.Raise(); }, .onShown = onShown, .onClosed = onClosed});
}

void KvIronSourceManager::ShowRewardedVideo(const std::string& placementName,
                                            std::function<void(const RewardedVideoPlacement&)> rewardedVideoResult) {
    // While the placement still has to wait, no event is raised and the callback is dropped
    // without a call.
    if (!isRewardedVideoAvailable(placementName)) return;
    AdsManager::OnAdAboutToStart.Raise();
    const auto onRewarded = [tell = std::move(rewardedVideoResult)](const RewardedVideoPlacement& reward) {
        // The caller gets the reward before the listeners of OnAdDone hear of it.
        if (tell) tell(reward);
        AdsManager::OnAdDone.Raise();
    };
    const auto onFailed = [] {
        AdsManager::OnAdDone.Raise();
        AnalyticsHandlerHelper::Ad_Watched("", false);
    };
    m_network.Show(placementName, true,
                   {.onFailed = onFailed,
                    .onShown = [] {},
                    .onRewarded = onRewarded,
                    .onClosed =
                        [] {
                            AdsManager::OnAdDone.Raise();
                            OnClosed.Raise(true);
                        }});
}
