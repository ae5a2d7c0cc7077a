#pragma once
#include "Response.h"
#include "engine/core/Component.h"

namespace OzyX {

// The component on which the library's routines run. The game's facade to the server has the same name,
// outside this namespace.
class OzyXManager : public engine::Component {
public:
    static OzyXManager& Instance();
    void OnCreate() override { ClaimInstance(instance); }
    void Init(); // makes the network verifier

    // Hands a reply to its caller. A callback that throws on anything but a 200 is called again after a pause,
    // retryCount times, and then one last time. The request itself is never sent again.
    void Deliver(Callback callback, Response response, int retryCount);

    // For a login that the server has forgotten. Calls meanwhile share the new one.
    void LogInAgain(std::function<void()> then);

private:
    engine::Routine Retry(Callback callback, Response response, int retryCount, std::exception_ptr first);
    static inline engine::Ref<OzyXManager> instance;
    std::vector<std::function<void()>> m_afterLogin;
};

} // namespace OzyX
