#pragma once
#include "NetworkSetting.h"
#include "engine/core/Component.h"

namespace OzyX {

// Tries a connection to the backend again and again, and says how that went.
class ReachabilityVerifier : public engine::Component {
public:
    enum class State { Pending, Verified, Slow, Offline };

    void Start(const NetworkSetting& setting);
    engine::Event<State> OnStateChange;
    engine::Event<float> OnLatencyChange; // seconds

private:
    engine::Routine CheckForever();
    void SetState(State state);
    NetworkSetting m_setting;
    State m_state = State::Verified; // so that the first "pending" is a change
    bool m_isAnswered = false, m_isReached = false;
};

} // namespace OzyX
