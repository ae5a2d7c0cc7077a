/*
 * Drives NetworkCheckManager from a small panel and shows what it measures. The start button
 * passes the address and both sliders to the manager, and the stop button ends the check. OnFrame
 * polls the manager for the current values, while changes of the network arrive through the event
 * that OnStart subscribes to. m_isTestOn links the two ways: the buttons set it and OnFrame reads
 * it.
 */
#include "SampleDemo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/text/Text.h"

using namespace engine;
using OzyX::SampleDemo;

REGISTER_COMPONENT(SampleDemo)

namespace OzyX {

namespace {
std::string ToText(bool value) { return value ? "True" : "False"; }
const char* NameOf(eInternetStatus status) {
    // Any status other than these two is shown as NONE.
    return status == eInternetStatus::ONLINE ? "ONLINE" : status == eInternetStatus::OFFLINE ? "OFFLINE" : "NONE";
}
} // namespace

void SampleDemo::OnStart() {
    NetworkCheckManager::Instance().OnNetworkStateChange.Add(this, &SampleDemo::OnNetworkChange);
    // Both handlers are called once by hand, so that the labels show the sliders' first values
    // before anyone moves them.
    OnChange_latancy();
    OnChange_Interval();
    m_networkChangeText->SetText("Network Status Change");
}

void SampleDemo::OnFrame() {
    const NetworkCheckManager& checker = NetworkCheckManager::Instance();
    // While no test is on, the label keeps its caption and loses its value, so old results do not
    // stay on the screen.
    const auto show = [this](const Ref<Label>& label, const char* what, const std::string& value) {
        label->SetText(what + (m_isTestOn ? value : ""));
    };
    m_isNetworkTestOn->SetText(m_isTestOn ? "Network Check Utility Started" : "Network Check Utility Stoped");
    show(m_currentLatency, "Current Latency: ", Number(checker.GetResponseTime(), "0.000"));
    show(m_networkText, "Network: ", ToText(checker.isNetworkAvailable()));
    show(m_internetlText, "Internet: ", ToText(checker.isInternetAvailable()));
    show(m_statusText, "Status: ", NameOf(checker.CurrentStatus()));
}

// The status is left unnamed because it is not used; the event's signature still requires it.
void SampleDemo::OnNetworkChange(bool isAvailable, eInternetStatus) {
    m_networkChangeText->SetText("Change @: " + DateTime::LocalNow().ToText("HH:mm:ss") +
                                 " Status: " + ToText(isAvailable));
    LogError(" OnNetworkChange ");
}

void SampleDemo::OnChange_latancy() {
    m_latencyText->SetText("Latency in ms: " + Number(m_sliderLatency->m_value, "0.##"));
}
void SampleDemo::OnChange_Interval() {
    m_intervalText->SetText("Checking Interval in s: " + Number(m_sliderInterval->m_value, "0.##"));
}

void SampleDemo::OnClick_NetwortTest_Start() {
    NetworkCheckManager& checker = NetworkCheckManager::Instance();
    // The settings are read only here. Moving a slider during a test changes its label, but
    // reaches the manager at the next press of start.
    checker.Initialize(m_inputIpAddress->m_text, m_sliderLatency->m_value, m_sliderInterval->m_value);
    checker.StartNetworkCheck();
    m_isTestOn = true;
}

void SampleDemo::OnClick_NetwortTest_Stop() {
    NetworkCheckManager::Instance().StopNetworkCheck();
    m_isTestOn = false;
}

} // namespace OzyX
