#pragma once
// The game's wrapper of the service that knows which advertisement a player came from.
#include "engine/core/Component.h"

class KvAppsflyerManager : public engine::Component {
public:
    static inline engine::Ref<KvAppsflyerManager> sInstance;
    static KvAppsflyerManager& Instance(); // made at its first use

    void TrackCustomEvent(const std::string& eventName);
    void PurchaseEvent(const std::string& price, const std::string& currencyCode);

    void OnCreate() override;
    void OnStart() override;
};
