#pragma once
// Where the reports of what players do go, and the key that the server wants with them.
#include "OzyXSetting.h"
#include "engine/core/Fields.h"

namespace OzyX {

struct OzyAnalyticsSetting {
    using Environment = OzyXSetting::Environment;

    std::string productionKey, stagingKey;
    // Whole addresses, or paths on the backend's host.
    std::string productionSessionURL, productionEventURL, stagingSessionURL, stagingEventURL;
    Environment environment = Environment::Production;
    FIELDS(productionKey, stagingKey, productionSessionURL, productionEventURL, stagingSessionURL, stagingEventURL)

    static OzyAnalyticsSetting& Instance(); // loaded on first use
    static std::string SessionURL();
    static std::string EventURL();
    static const std::string& Key();
};

} // namespace OzyX
