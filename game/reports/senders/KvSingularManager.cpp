#include "KvSingularManager.h"

#include "AttributionKeys.h"
#include "FireBaseAnalytics.h"
#include "Identity.h"
#include "engine/text/Text.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/economy/store/Shop.h"

using engine::OutsideServices;

namespace {
constexpr const char* Service = "attribution";
} // namespace

KvSingularManager& KvSingularManager::Instance() { return OzyX::FindOrMake(sInstance, "KvSingularManager"); }

void KvSingularManager::OnCreate() { ClaimInstance(sInstance); }

void KvSingularManager::OnStart() {
    StartRoutine(FollowPushToken());
    const AttributionKeys keys = AttributionKeys::Get();
    OutsideServices::Get().Start(Service, keys.apiKey, keys.secret);
    isSingularInitailzed = true;
}

// The service notices that the game was removed when push messages no longer arrive.
engine::Routine KvSingularManager::FollowPushToken() {
    co_await engine::Until([] { return FireBaseAnalytics::Instance().isFirebaseInitailzed; });
    OutsideServices::Get().HearPushToken(
        this, [](const std::string& token) { OutsideServices::Get().Tell(Service, "set", {{"push_token", token}}); });
}

void KvSingularManager::SetCustomUserId() {
    OutsideServices::Get().Tell(Service, "set", {{"custom_user_id", ReportedDevice()}});
}

void KvSingularManager::SendEventWithArgs(const std::string& eventName, const Attributes& attributes) {
    OutsideServices::Get().Tell(Service, eventName, attributes);
}

void KvSingularManager::SendInAppPurchase(const std::string& eventName, const ShopPurchase& product,
                                          const Attributes& attributes) {
    Attributes all{{"product", product.productId}, {"order", product.orderId}};
    all.insert(all.end(), attributes.begin(), attributes.end());
    OutsideServices::Get().Tell(Service, eventName, all);
}

void KvSingularManager::SendRevenue(const std::string& eventName, const std::string& currency, double amount) {
    OutsideServices::Get().Tell(Service, eventName, {{"currency", currency}, {"amount", engine::ToText(amount)}});
}
