#include "AdsManager.h"

#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/partners/KvIronSourceManager.h"

using namespace engine;

bool AdsManager::IsAdAvailable(AdPlacements aAdPlacementName) {
    return OzyX::NetworkVerifier::IsInternetAvailable() &&
           KvIronSourceManager::Instance().isRewardedVideoAvailable(ToName(aAdPlacementName));
}

void AdsManager::ShowRewardedAd(AdPlacements aAdPlacementName, std::function<void()> aShowAdResult) {
    const std::string placement = ToName(aAdPlacementName);
    AnalyticsHandlerHelper::Ad_Click(placement, true);
    if (!IsAdAvailable(aAdPlacementName)) return;
    KvIronSourceManager::Instance().ShowRewardedVideo(
        placement, [tell = std::move(aShowAdResult)](const RewardedVideoPlacement&) { tell(); });
}
