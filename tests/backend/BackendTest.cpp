#include "BackendTest.h"

#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/NetworkVerifier.h"

OzyX::Status BackendTest::Login() {
    EXPECT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
    std::optional<OzyX::Status> status;
    OzyX::DeviceAuthenticationRequest().Execute(
        [&](const OzyX::AuthenticationResponse& reply) { status = reply.status; }, 0);
    EXPECT_TRUE(RunUntil([&] { return status.has_value(); }));
    return status.value_or(OzyX::Status{});
}

OzyX::Response BackendTest::Send(OzyX::EventRequest& request) {
    std::optional<OzyX::Response> answer;
    request.Execute([&](const OzyX::Response& reply) { answer = reply; }, 0);
    EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
    return answer.value_or(OzyX::Response{});
}
