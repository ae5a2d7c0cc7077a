#pragma once
// The game's wrapper of the service that sets what players do, and pay, beside where they came from.
#include "engine/core/Component.h"
#include "engine/platform/OutsideServices.h"

struct ShopPurchase;

class KvSingularManager : public engine::Component {
public:
    using Attributes = engine::OutsideServices::Values;

    static inline engine::Ref<KvSingularManager> sInstance;
    static KvSingularManager& Instance(); // made at its first use

    bool isSingularInitailzed = false; // ask before you send
    void SetCustomUserId();
    void SendEvent(const std::string&) { SendEventWithArgs("Test Event", {}); } // whatever the name: to try the way
    void SendEventWithArgs(const std::string& eventName, const Attributes& attributes);
    void SendInAppPurchase(const std::string& eventName, const ShopPurchase& product, const Attributes& attributes);
    void SendRevenue(const std::string& eventName, const std::string& currency, double amount);

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine FollowPushToken();
};
