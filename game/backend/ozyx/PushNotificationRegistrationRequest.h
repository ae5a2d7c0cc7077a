#pragma once
#include "Response.h"

namespace OzyX {

// Tells the backend where this device receives its push messages.
class PushNotificationRegistrationRequest {
public:
    struct Body {
        std::string token, carrier = "fcm";
        FIELDS(token, carrier)
    };

    PushNotificationRegistrationRequest& SetToken(const std::string& text) { return body.token = text, *this; }
    std::string GetBody() const;
    void Execute(Callback callback) const;

private:
    Body body;
};

} // namespace OzyX
