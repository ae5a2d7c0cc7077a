#pragma once
#include "Response.h"
#include "engine/core/DateTime.h"

namespace OzyX {

// Registers this device as a guest. The former identity is forgotten first.
class DeviceRegistrationRequest {
public:
    struct DeviceRegistrationRequestBody {
        std::string mode = "guest", device;
        FIELDS(mode, device)
    };
    struct Data {
        std::string id, token;
        engine::DateTime current_time = engine::DateTime::UtcNow(); // the server's, when it says so
        FIELDS(id, token, current_time)
    };
    struct DeviceRegistrationResponseData {
        Data data;
        FIELDS(data)
    };
    struct DeviceRegistrationResponse;

    DeviceRegistrationRequest();
    DeviceRegistrationRequest& SetDummyUser(const std::string& userId) { return dummyUserId = userId, *this; }
    void Execute(std::function<void(const DeviceRegistrationResponse&)> callback);
    std::string GetDeviceRegRequestBody() const;

private:
    static void OnSuccess(const Data& data);
    std::string deviceId, dummyUserId;
};

// Outside, as clang-tidy knows the defaults of the records above only from here on.
struct DeviceRegistrationRequest::DeviceRegistrationResponse : Response {
    std::optional<DeviceRegistrationResponseData> data; // only of a 200
};

} // namespace OzyX
