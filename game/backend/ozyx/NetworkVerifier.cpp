#include "NetworkVerifier.h"

#include "HostComponent.h"
#include "NetworkSetting.h"
#include "OzyXSetting.h"
#include "ResopnseCode.h"
#include "engine/network/Http.h"

namespace OzyX {

NetworkVerifier& NetworkVerifier::Instance() { return FindOrMake(instance, "OzyXNetworkVerifier"); }

void NetworkVerifier::OnCreate() {
    if (!ClaimInstance(instance)) return;
    const NetworkSetting setting = NetworkSetting::Load();
    if (setting.Uses(NetworkSetting::InternetCheckPluginType::OzyX)) {
        NetworkCheckManager& checker = NetworkCheckManager::Instance();
        checker.OnInternetStateChange.Add(this, &NetworkVerifier::OnPinged);
        checker.Initialize(setting.pingAdress, setting.latencyCap, setting.pingInterval);
        checker.StartNetworkCheck();
        return;
    }
    auto& verifier = GetObject().Add<ReachabilityVerifier>();
    verifier.OnStateChange.Add(this, &NetworkVerifier::OnVerified);
    verifier.OnLatencyChange.Add(this, [](float seconds) { onLatencyValueChanged.Raise(seconds); });
    verifier.Start(setting);
}

bool NetworkVerifier::IsInternetAvailable() {
    return Instance().currentInternetStat == InternetStatStat::AVAILABLE &&
           engine::GetNetworkKind(OzyXSetting::Host()) != engine::NetworkKind::None;
}

void NetworkVerifier::NotifyOnResponse(const Status& status) {
    if (status.code != ResopnseCode::SUCCESS) OnAPIFail.Raise(status);
}

void NetworkVerifier::SetStat(InternetStatStat stat) {
    currentInternetStat = stat;
    OnStatChange.Raise(stat);
}

void NetworkVerifier::OnPinged(eInternetStatus status) {
    SetStat(status == eInternetStatus::ONLINE ? InternetStatStat::AVAILABLE : InternetStatStat::NOT_AVAILABLE);
}

void NetworkVerifier::OnVerified(ReachabilityVerifier::State state) {
    switch (state) {
    case ReachabilityVerifier::State::Verified: return SetStat(InternetStatStat::AVAILABLE);
    case ReachabilityVerifier::State::Slow: return SetStat(InternetStatStat::SLOW);
    default: return SetStat(InternetStatStat::NOT_AVAILABLE);
    }
}

} // namespace OzyX
