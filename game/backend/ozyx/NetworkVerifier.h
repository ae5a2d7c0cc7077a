#pragma once
#include "NetworkCheckManager.h"
#include "ReachabilityVerifier.h"
#include "Response.h"
#include "engine/core/Component.h"

namespace OzyX {

// Tells the game whether the backend can be reached.
class NetworkVerifier : public engine::Component {
public:
    enum class InternetStatStat { AVAILABLE = 0, PROCESSING = 1, NOT_AVAILABLE = 2, SLOW = 3, NONE = 4 };

    static NetworkVerifier& Instance();
    void OnCreate() override;

    static bool IsInternetAvailable();
    static InternetStatStat GetCurrentStat() { return Instance().currentInternetStat; }
    static void NotifyOnResponse(const Status& status);

    static inline engine::Event<InternetStatStat> OnStatChange;
    static inline engine::Event<float> onLatencyValueChanged;
    static inline engine::Event<const Status&> OnAPIFail;

private:
    void SetStat(InternetStatStat stat);
    void OnPinged(eInternetStatus status);
    void OnVerified(ReachabilityVerifier::State state);

    static inline engine::Ref<NetworkVerifier> instance;
    InternetStatStat currentInternetStat = InternetStatStat::AVAILABLE; // until a checker has reported
};

} // namespace OzyX
