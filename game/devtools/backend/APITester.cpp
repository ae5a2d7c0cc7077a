/*
 * Sends backend requests, one for each button, and writes what comes back to the log. The base
 * class waits for the network and then calls Begin, which asks for the master configuration. Most
 * replies go through the callback that Log makes, while GetProfile, FBConnect and GetMatserConfig
 * handle theirs themselves. GetProfile goes on to SetScore when it succeeds.
 */
#include "APITester.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/EventRequest.h"
#include "game/backend/ozyx/FacebookConnectRequest.h"
#include "game/backend/ozyx/MasterConfigRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"

using namespace engine;

REGISTER_COMPONENT(APITester)

namespace {
const char* ToText(bool value) { return value ? "True" : "False"; }
} // namespace

// The callback keeps only the pointer, so the text must live until the reply comes. String
// literals do, as they last for the whole program.
OzyX::Callback APITester::Log(const char* what) {
    return [what](const OzyX::Response& response) { LogReply(what, response); };
}

void APITester::GetMatserConfig() {
    OzyX::MasterConfigRequest().Execute([](const OzyX::MasterConfigRequest::MasterConfigResponse& response) {
        const OzyX::MasterConfigRequest::MasterConfigData& data = response.masterConfigData;
        // Two codes must say SUCCESS: that of the reply and that inside the configuration. The
        // inner status may be missing, so it is tested before it is read. Otherwise nothing is
        // logged.
        const bool isRead = response.status.code == OzyX::ResopnseCode::SUCCESS && data.status &&
                            data.status->code == OzyX::ResopnseCode::SUCCESS;
        if (!isRead) return;
        const OzyX::ForceUpdateData& update = data.forceUpdateData;
        const OzyX::SystemMaintenanceData& maintenance = data.systemMaintenanceData;
        LogInfo(std::string("isForceUpdateEnabled : ") + ToText(update.isForceUpdateEnabled));
        LogInfo(std::string("isSkippable : ") + ToText(update.isSkippable));
        LogInfo("forceUpdateText : " + update.forceUpdateText);
        LogInfo("skipUpdateText : " + update.skipUpdateText);
        LogInfo(std::string("isMaintenanceEnabled : ") + ToText(maintenance.isMaintenanceEnabled));
        LogInfo("maintenanceText : " + maintenance.maintenanceText);
    });
}

// The three values are a text, a bool and an int, to try each of these types as a query parameter.
void APITester::QueryParamTest() {
    OzyX::EventRequest()
        .SetEventKey("GetSpin")
        .SetEventQueryParams({{"k1", "va"}, {"k2", true}, {"k3", 123}})
        .Execute({}, 0);
}

void APITester::ArgTest() {
    OzyX::EventRequest().SetEventKey("ArgTest").SetEventAttributes({"fa"}).Execute(Log("ArgTest"), 0);
}

void APITester::Authenticate() {
    OzyX::DeviceAuthenticationRequest().SetDummyUser("123").Execute(Log("Authenticate"), 0);
}

void APITester::GetProfile() {
    const auto onReply = [this](const OzyX::Response& response) {
        LogReply("GetProfile", response);
        // The score is sent from inside the reply, so it cannot go out before the profile has been
        // answered. Both the error flag and the code are checked.
        if (!response.HasError && response.status.code == OzyX::ResopnseCode::SUCCESS) SetScore();
    };
    OzyX::EventRequest()
        .SetEventKey("GetProfile")
        .SetEventQueryParams({{"key", 12}, {"key2", 12}})
        .Execute(IfAlive(this, onReply), 0);
}

void APITester::SetScore() {
    // The body is a ScoreBody with its defaults, so XP is 1.
    OzyX::EventRequest().SetEventKey("SetScore").SetEventBodyJSON(ToJson(ScoreBody{})).Execute(Log("SetScore"), 0);
}

void APITester::DistributeReward() {
    OzyX::EventRequest()
        .SetEventKey("DistributeReward")
        .SetEventBodyJSON(R"({"rewards":["000000000000000000000002"]})")
        .Execute(Log("DistributeReward"), 0);
}

// The reply holds a login token, which must not be logged.
void APITester::FBConnect() {
    OzyX::FacebookConnectRequest()
        .SetAccessToken(m_accessToken->m_text)
        .ShouldLinkAccount(true)
        .Execute([](OzyX::Response response) {
            // The response is taken by value, so clearing the text changes only this copy. It must
            // happen before LogReply, which prints JsonData; the code and the error text are still
            // logged.
            response.JsonData.clear();
            LogReply("FBConnect", response);
        });
}
