#include "NoInternetOverlay.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

#include <algorithm>

using OzyX::NetworkVerifier;

REGISTER_COMPONENT(NoInternetOverlay)

void NoInternetOverlay::OnCreate() {
    if (ClaimInstance(Instance)) ShowNetworkOverlay(false);
}

void NoInternetOverlay::ShowNetworkOverlay(bool show) {
    m_backGround->SetEnabled(show);
    m_networkLogo->SetEnabled(show);
    NetworkVerifier::OnStatChange.Remove(this, &NoInternetOverlay::OnStatChange);
    StopAllRoutines();
    if (!show) return;
    NetworkVerifier::OnStatChange.Add(this, &NoInternetOverlay::OnStatChange);
    StartRoutine(Pulse());
}

engine::Routine NoInternetOverlay::Pulse() {
    for (float alpha = m_networkLogo->m_colour.a, step = m_stepAlpha;;) {
        alpha = std::clamp(alpha + step, m_minAlpha, m_maxAlpha);
        if (alpha == m_maxAlpha || alpha == m_minAlpha) step = -step;
        m_networkLogo->m_colour = {1, 1, 1, alpha};
        co_await engine::NextFrame();
    }
}

void NoInternetOverlay::OnStatChange(NetworkVerifier::InternetStatStat stat) {
    if (stat == NetworkVerifier::InternetStatStat::AVAILABLE) HideNetworkOverlay();
}
