#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>

namespace OzyX {

// How the connection is checked, and the pause between two tries of a callback.
struct NetworkSetting {
    enum class InternetCheckPluginType { InternetReachabilityVeryfier = 0, OzyX = 1 };

    int internetCheckPluginType = 0;
    std::string pingAdress;                                        // empty: the backend's host
    float pingInterval = 6, latencyCap = 10, timeOutInterval = 10; // seconds
    float retryCountAPI = 3; // seconds between two callback retries, despite its name
    FIELDS(internetCheckPluginType, pingAdress, pingInterval, latencyCap, timeOutInterval, retryCountAPI)

    static NetworkSetting Load(); // read anew at each use
    bool Uses(InternetCheckPluginType type) const { return internetCheckPluginType == static_cast<int>(type); }
};

} // namespace OzyX
