#pragma once
#include "engine/core/Component.h"

#include <string>

namespace OzyX {

enum class eInternetStatus { NONE = 0, ONLINE = 1, OFFLINE = 2 };

// Pings an address at a fixed interval and judges the round trip.
class NetworkCheckManager : public engine::Component {
public:
    static NetworkCheckManager& Instance();
    void OnCreate() override { ClaimInstance(instance); }
    void OnPause(bool isPaused) override;
    void OnFocus(bool hasFocus) override;

    void Initialize(const std::string& address, float latencyCap, float interval);
    void StartNetworkCheck();
    void StopNetworkCheck();
    eInternetStatus CurrentStatus() const { return m_currentStatus; }
    float GetResponseTime() const { return m_responseTime; } // seconds, of the last ping
    bool isNetworkAvailable() const;
    bool isInternetAvailable() const { return isNetworkAvailable() && m_currentStatus == eInternetStatus::ONLINE; }

    engine::Event<bool, eInternetStatus> OnNetworkStateChange; // between online and offline only
    engine::Event<eInternetStatus> OnInternetStateChange;      // whenever a result differs

private:
    engine::Routine CheckForever();
    void Ping();
    void ChangeNetworkStatus(eInternetStatus newStatus);
    std::string Address() const;

    static inline engine::Ref<NetworkCheckManager> instance;
    std::string m_pingIpAddress;                                         // empty: the backend's host
    float m_pingInterval = 5, m_latencyCap = 13, m_timeOutInterval = 14; // seconds
    float m_responseTime = 0;
    bool m_userActivated = false; // started and not stopped by a caller: goes on after a pause
    bool m_isAnswered = false, m_isReached = false;
    engine::RoutineRef m_networkCoroutine;
    eInternetStatus m_currentStatus = eInternetStatus::NONE;
};

} // namespace OzyX
