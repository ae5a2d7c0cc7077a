#pragma once
// The game's wrapper of the service that knows which advertisement a player came from.
#include "engine/core/Component.h"

class KvAppsflyerManager : public engine::Component {
public:
    static inline engine::Ref<KvAppsflyerManager> sInstance;
    static KvAppsflyerManager& Instance(); // made at its first use

    void TrackCustomEvent(const std::string& eventName);
    void PurchaseEvent(const std::string& price, const std::string& currencyCode);

    // The service's answers; they go to the log.
    void didReceiveConversionData(const std::string& conversionData); // what brought the player here
    void didReceiveConversionDataWithError(const std::string& error);
    void onAppOpenAttribution(const std::string& attributionData); // which link has opened the game
    void onAppOpenAttributionFailure(const std::string& error);

    void OnCreate() override;
    void OnStart() override;
};
