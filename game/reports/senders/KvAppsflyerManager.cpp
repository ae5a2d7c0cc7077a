#include "KvAppsflyerManager.h"

#include "AttributionKeys.h"
#include "engine/core/Log.h"
#include "engine/platform/OutsideServices.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/partners/ads/KvIronSourceManager.h"
#include "game/shell/Utilities.h"

using engine::OutsideServices;

namespace {
constexpr const char* Service = "installs";

void Print(const std::string& what, const std::string& answer) {
    if (Utilities::m_canDisplayLogs) engine::LogInfo(what + ": " + answer);
}
} // namespace

KvAppsflyerManager& KvAppsflyerManager::Instance() { return OzyX::FindOrMake(sInstance, "KvAppsflyerManager"); }

void KvAppsflyerManager::OnCreate() { ClaimInstance(sInstance); }

void KvAppsflyerManager::OnStart() {
    OutsideServices::Get().Start(Service, AttributionKeys::Get().developerKey);
    const std::string source = OutsideServices::Get().GetInstallSource();
    if (source.empty()) didReceiveConversionDataWithError("The service cannot say.");
    else didReceiveConversionData(source);
}

void KvAppsflyerManager::TrackCustomEvent(const std::string& eventName) {
    OutsideServices::Get().Tell(Service, eventName, {{"advid", KvIronSourceManager::Instance().GetAdvertiserId()}});
}

void KvAppsflyerManager::PurchaseEvent(const std::string& price, const std::string& currencyCode) {
    OutsideServices::Get().Tell(
        Service, "purchase",
        {{"revenue", price}, {"content_type", "category_a"}, {"quantity", "1"}, {"currency", currencyCode}});
}

void KvAppsflyerManager::didReceiveConversionData(const std::string& conversionData) {
    Print("What brought the player here", conversionData);
}
void KvAppsflyerManager::didReceiveConversionDataWithError(const std::string& error) {
    Print("What brought the player here is not known", error);
}
void KvAppsflyerManager::onAppOpenAttribution(const std::string& attributionData) {
    Print("What opened the game", attributionData);
}
void KvAppsflyerManager::onAppOpenAttributionFailure(const std::string& error) {
    Print("What opened the game is not known", error);
}
