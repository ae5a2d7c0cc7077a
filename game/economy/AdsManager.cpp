#include "AdsManager.h"

#include "RewardedVideo.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/NetworkVerifier.h"

using namespace engine;

bool AdsManager::IsAdAvailable(AdPlacements) { return OzyX::NetworkVerifier::IsInternetAvailable(); }

void AdsManager::ShowRewardedAd(AdPlacements aAdPlacementName, std::function<void()> aShowAdResult) {
    AnalyticsHandlerHelper::Ad_Click(ToName(aAdPlacementName), true);
    if (!IsAdAvailable(aAdPlacementName)) return;
    if (Object* video = World::Get().Instantiate(FindTemplate("Prefabs/RewardedVideo")))
        video->Get<RewardedVideo>()->m_onWatched = std::move(aShowAdResult);
}
