#pragma once
#include "MasterConfigResponseData.h"

namespace OzyX {

struct ForceUpdateData {
    bool isForceUpdateEnabled = false;
    bool isSkippable = false;
    std::string forceUpdateText, skipUpdateText;
};

struct SystemMaintenanceData {
    bool isMaintenanceEnabled = false;
    std::string maintenanceText;
};

// Asks the server about updates and maintenance.
class MasterConfigRequest {
public:
    struct MasterConfigData : BaseResponseData {
        ForceUpdateData forceUpdateData;
        SystemMaintenanceData systemMaintenanceData;
    };
    struct MasterConfigResponse : Response {
        MasterConfigData masterConfigData;
    };
    using OnResponse = std::function<void(const MasterConfigResponse&)>;

    // What a configuration that is already there means for this build.
    MasterConfigData OnBaseMasterConfigResponse(const std::string& str) const;

    // The reply may lead on to another environment, once in a run.
    void Execute(OnResponse onResponse);
    MasterConfigRequest& SetFakeResponse(const std::string& json) { return fakeResponse = json, *this; }
    static bool IsRedirected() { return isRedirected; }

private:
    void OnReply(Response response, const OnResponse& onResponse);

    std::string fakeResponse;
    static inline bool isRedirected = false;
};

} // namespace OzyX
