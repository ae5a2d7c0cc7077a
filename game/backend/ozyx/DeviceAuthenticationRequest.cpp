#include "DeviceAuthenticationRequest.h"

#include "DeviceRegistrationRequest.h"
#include "OzyXManager.h"
#include "ResopnseCode.h"
#include "UserAuthenticationRequest.h"
#include "UserData.h"

#include <stdexcept>

namespace OzyX {

bool DeviceAuthenticationRequest::IsAlreadyRegisteredUser() { return !UserData::UserId().empty(); }

void DeviceAuthenticationRequest::Execute(std::function<void(const AuthenticationResponse&)> callback, int retryCount) {
    if (retryCount < 0) throw std::out_of_range("retryCount");
    onResponse = std::move(callback);
    APIRetryCount = retryCount;
    mayLogin = mayRegister = true;
    if (IsAlreadyRegisteredUser()) Login();
    else Register();
}

void DeviceAuthenticationRequest::Register() const {
    DeviceRegistrationRequest()
        .SetDummyUser(dummyUserId)
        .Execute([next = *this](const DeviceRegistrationRequest::DeviceRegistrationResponse& response) mutable {
            if (response.status.code != ResopnseCode::ERR_USER_EXISTS || !next.mayLogin) return next.Complete(response);
            next.mayLogin = false;
            next.Login();
        });
}

void DeviceAuthenticationRequest::Login() const {
    UserAuthenticationRequest().Execute(
        [next = *this](const UserAuthenticationRequest::UserAuthResponse& answer) mutable {
            if (answer.response.status.code != ResopnseCode::ERR_NO_PROFILE || !next.mayRegister)
                return next.Complete(answer.response);
            next.mayRegister = false;
            next.Register();
        });
}

void DeviceAuthenticationRequest::Complete(const Response& response) const {
    AuthenticationResponse answer{response};
    answer.JsonData.clear(); // it holds the token
    if (!answer.HasStatus)
        answer.status = {.message = "The reply has no status.", .code = ResopnseCode::UN_EXPLAINED_LOCAL_ERROR};
    if (!onResponse) return;
    OzyXManager::Instance().Deliver([callback = onResponse, answer](const Response&) { callback(answer); }, answer,
                                    APIRetryCount);
}

} // namespace OzyX
