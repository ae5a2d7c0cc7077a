/*
 * Declares the panel for the connection checks: inputs for the settings, labels for the results,
 * and handlers for sliders and buttons. The component holds no results itself, as it reads them
 * from NetworkCheckManager for each frame.
 */
#pragma once
// Shows the results of the client library's connection checks. ./play --scene SampleDemo
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/backend/ozyx/NetworkCheckManager.h"

namespace OzyX {

class SampleDemo : public engine::Component {
public:
    // Read when a test is started, so an edit during a test has no effect until the next start.
    engine::Ref<engine::TextInput> m_inputIpAddress;
    engine::Ref<engine::Slider> m_sliderLatency, m_sliderInterval; // both in seconds, though a label says ms
    engine::Ref<engine::Label> m_latencyText, m_intervalText, m_isNetworkTestOn, m_currentLatency, m_networkText,
        m_internetlText, m_statusText, m_networkChangeText;
    FIELDS(m_inputIpAddress, m_sliderLatency, m_sliderInterval, m_latencyText, m_intervalText, m_isNetworkTestOn,
           m_currentLatency, m_networkText, m_internetlText, m_statusText, m_networkChangeText)
    HANDLERS(OnChange_latancy, OnChange_Interval, OnClick_NetwortTest_Start, OnClick_NetwortTest_Stop)

    void OnNetworkChange(bool isAvailable, eInternetStatus status);
    void OnChange_latancy();
    void OnChange_Interval();
    void OnClick_NetwortTest_Start();
    void OnClick_NetwortTest_Stop();

    // Set by the start and stop handlers alone. It records what was pressed here, not what the
    // manager reports.
    bool m_isTestOn = false;
    void OnStart() override;
    void OnFrame() override;
};

} // namespace OzyX
