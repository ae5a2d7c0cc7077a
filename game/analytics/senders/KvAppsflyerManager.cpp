#include "KvAppsflyerManager.h"

#include "AttributionKeys.h"
#include "engine/platform/OutsideServices.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/partners/ads/KvIronSourceManager.h"

using engine::OutsideServices;

namespace {
constexpr const char* Service = "installs";
} // namespace

KvAppsflyerManager& KvAppsflyerManager::Instance() { return OzyX::FindOrMake(sInstance, "KvAppsflyerManager"); }

void KvAppsflyerManager::OnCreate() { ClaimInstance(sInstance); }
void KvAppsflyerManager::OnStart() { OutsideServices::Get().Start(Service, AttributionKeys::Get().developerKey); }

void KvAppsflyerManager::TrackCustomEvent(const std::string& eventName) {
    OutsideServices::Get().Tell(Service, eventName, {{"advid", KvIronSourceManager::Instance().GetAdvertiserId()}});
}

void KvAppsflyerManager::PurchaseEvent(const std::string& price, const std::string& currencyCode) {
    OutsideServices::Get().Tell(
        Service, "purchase",
        {{"revenue", price}, {"content_type", "category_a"}, {"quantity", "1"}, {"currency", currencyCode}});
}
