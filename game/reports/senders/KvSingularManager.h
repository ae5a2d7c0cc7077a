#pragma once
// The game's wrapper of the attribution service, which relates what players do and pay to where they came from.
#include "engine/core/Component.h"
#include "engine/platform/OutsideServices.h"

struct ShopPurchase;

class KvSingularManager : public engine::Component {
public:
    using Attributes = engine::OutsideServices::Values;

    static inline engine::Ref<KvSingularManager> sInstance;
    static KvSingularManager& Instance(); // made at its first use

    bool isSingularInitailzed = false; // check it before sending
    void SetCustomUserId();
    void SendEvent(const std::string&) { SendEventWithArgs("Test Event", {}); } // a test, whatever the name
    void SendEventWithArgs(const std::string& eventName, const Attributes& attributes);
    void SendInAppPurchase(const std::string& eventName, const ShopPurchase& product, const Attributes& attributes);
    void SendRevenue(const std::string& eventName, const std::string& currency, double amount);

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine FollowPushToken();
};
