#pragma once
#include "Response.h"

namespace OzyX {

struct AuthenticationResponse : Response {};

// Registers the device on its first start and logs it in on every later one.
class DeviceAuthenticationRequest {
public:
    // Takes the place of the device's own id; for developer tools.
    DeviceAuthenticationRequest& SetDummyUser(const std::string& userId) { return dummyUserId = userId, *this; }
    void Execute(std::function<void(const AuthenticationResponse&)> callback, int retryCount);
    static bool IsAlreadyRegisteredUser();

private:
    void Register() const;
    void Login() const;
    void Complete(const Response& response) const;

    std::function<void(const AuthenticationResponse&)> onResponse;
    std::string dummyUserId;
    int APIRetryCount = 0;
    // The server may answer a registration with "log in" and a login with "register", each once.
    bool mayLogin = true, mayRegister = true;
};

} // namespace OzyX
