#pragma once
#include "Response.h"
#include "engine/core/DateTime.h"

namespace OzyX {

// Logs in with the stored user id and keeps the fresh token.
class UserAuthenticationRequest {
public:
    struct Data {
        std::string detail, user_id, token;
        bool is_connected = false;
        engine::DateTime current_time = engine::DateTime::UtcNow(); // the server's, when it says so
        FIELDS(detail, user_id, token, is_connected, current_time)
    };
    struct UserAuthResponse : BaseResponseData {
        Data data;
        Response response; // as the transport delivered it
        MORE_FIELDS(BaseResponseData, data)
    };

    void Execute(std::function<void(const UserAuthResponse&)> callback);
};

bool IsLoggedOut(int code); // whether the server refused a call because it wants a fresh login

} // namespace OzyX
