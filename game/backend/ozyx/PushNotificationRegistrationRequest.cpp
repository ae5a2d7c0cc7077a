#include "PushNotificationRegistrationRequest.h"

#include "RequestHandler.h"
#include "engine/core/Json.h"

namespace OzyX {

std::string PushNotificationRegistrationRequest::GetBody() const { return engine::ToJson(body); }

void PushNotificationRegistrationRequest::Execute(Callback callback) const {
    if (body.token.empty()) return callback(Refuse("Please check Token"));
    RequestHandler().ExecutePost("notification/register", GetBody(), std::move(callback), false);
}

} // namespace OzyX
