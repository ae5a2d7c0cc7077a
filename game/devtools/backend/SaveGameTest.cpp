/*
 * Logs in and then tries two ways of storing: the load and save requests by key, and the storage
 * requests that take JSON. Apart from SaveProgress, the calls print their replies through Log,
 * which is silent unless OzyLog's debugging switch is on.
 */
#include "SaveGameTest.h"

#include "engine/core/TemplateFile.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/OzyLog.h"
#include "game/backend/ozyx/StorageRequests.h"

using namespace engine;
using OzyX::SaveGameTest;

REGISTER_COMPONENT(SaveGameTest)

namespace OzyX {

namespace {
void Log(const std::string& what, const Response& response) {
    if (OzyLog::IsDubuggingOn)
        OzyLog::Log(what + std::to_string(response.status.code) + " " + response.Error + " " + response.JsonData);
}
} // namespace

void SaveGameTest::Begin() {
    // The login's reply is not examined; LoadProgress follows whatever it says.
    DeviceAuthenticationRequest().Execute(IfAlive(this, [this](const AuthenticationResponse&) { LoadProgress(); }), 0);
}

void SaveGameTest::LoadProgress() {
    LoadDataRequest("bh").LoadAsync([](const Response& response) { Log("LOAD RESPONSE ", response); });
}

// The empty callback means that the outcome is not logged.
void SaveGameTest::SaveProgress() { SaveDataRequest("currency", Currency{}).Save({}); }

void SaveGameTest::Save() {
    const auto onReply = [this](const Response& response) {
        Log("Set Respose ", response);
        // Reading starts inside the reply to the write, so that it cannot overtake it. It happens
        // whatever code came back.
        Load();
    };
    SetStorageRequest().SetJsonData(ToJson(SaveData{})).Execute(IfAlive(this, onReply));
}

void SaveGameTest::Load() {
    GetStorageRequest().SetJsonData("currency").Execute([](const Response& response) {
        Log("Get Respose ", response);
    });
}

} // namespace OzyX
