#include "DataInitializer.h"

#include "ForceUpdateAndMaintenanceHandler.h"
#include "GameConfigData.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/OzyAnalyticsSetting.h"
#include "game/backend/ozyx/OzyLog.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/shell/TimeDebuger.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;
using NewMasterConfig::MasterConfig;

REGISTER_COMPONENT(DataInitializer)

namespace {

constexpr int MostAttempts = 10;
constexpr const char* FileName = "master_config.json";

std::string Envelope(const std::string& data) {
    return R"({"status":{"message":"success","code":200,"code_str":"OK","extra_data":""},"data":)" + data + "}";
}

} // namespace

void DataInitializer::OnCreate() {
    Utilities::m_canDisplayLogs = false;
    OzyLog::IsDubuggingOn = false;
    OzyX::OzyXSetting::Instance().environment = OzyX::OzyXSetting::Environment::Production;
    OzyX::OzyAnalyticsSetting::Instance().environment = OzyX::OzyXSetting::Environment::Production;
    if (!ClaimInstance(Instance)) return;
    std::string error;
    if (auto held = FromJson<MasterConfig>(ReadHeldFile(FileName), &error)) m_masterConfigSaveData = *std::move(held);
    else LogError("The held master configuration cannot be read: " + error);
}

std::string DataInitializer::ReadHeldFile(const std::string& name) const {
    return IsPlainName(name) ? ReadFile(GameFolder() + m_heldFolder + name) : "";
}

void DataInitializer::OnStart() { StartRoutine(WaitForNetwork()); }

Routine DataInitializer::WaitForNetwork() {
    Invoke(&DataInitializer::ShowTimeOut, 5);
    co_await Until([] { return OzyX::NetworkVerifier::IsInternetAvailable(); });
    CancelInvoke(&DataInitializer::ShowTimeOut);
    if (PopupManager::Instance) PopupManager::Instance->RemoveInternetPopUp();
    MasterConfigAPI();
}

void DataInitializer::ShowTimeOut() {
    if (PopupManager::Instance) PopupManager::Instance->ShowNoInternetPopup();
}

void DataInitializer::MasterConfigAPI() {
    OzyX::PublicEventRequest()
        .SetURL(OzyX::OzyXSetting::ContentUrl() + FileName)
        .Execute(IfAlive(this,
                         [this](const OzyX::Response& response) {
                             const int code = response.status.code;
                             auto config = code == OzyX::ResopnseCode::SUCCESS
                                               ? FromJson<MasterConfig>(response.JsonData)
                                               : std::nullopt;
                             if (!config || !config->data) return OnFail(code);
                             if (PopupManager::Instance) PopupManager::Instance->RemoveInternetPopUp();
                             OnSuccess(*std::move(config));
                         }),
                 0);
}

void DataInitializer::OnFail(int a_errorCode) {
    if (++m_reFetchAttempt < MostAttempts) {
        if (a_errorCode == OzyX::ResopnseCode::TIME_OUT) ShowTimeOut(); // ten of them take minutes
        Invoke(&DataInitializer::MasterConfigAPI, 0.1);
        return;
    }
    OnSuccess(m_masterConfigSaveData);
    if (PopupManager::Instance) PopupManager::Instance->ShowGenericApiFailError(false, a_errorCode);
}

void DataInitializer::OnSuccess(MasterConfig a_masterConfig) {
    m_masterConfig = std::move(a_masterConfig);
    CompareSaveData();
    const std::string config = m_masterConfig.data ? ToJson(m_masterConfig.data->config) : "null";
    GameConfigData::masterConfigData = OzyX::MasterConfigRequest().OnBaseMasterConfigResponse(Envelope(config));
    ForceUpdateAndMaintenanceHandler::Instance->HandleForceUpdate(IfAlive(this, [this] {
        m_isMasterDownloaded = true;
        TimeDebuger::Log("ForceUpdateAndMaintenance Handled", DebugTags::Default);
        OnMasterConfigDownloaded.Raise();
    }));
}

void DataInitializer::CompareSaveData() {
    m_masterConfig.CompareLocalData(m_masterConfigSaveData);
    m_masterConfigSaveData.data = m_masterConfig.data;
    m_masterConfigSaveData.m_downloadStatusFlags = m_masterConfig.m_downloadStatusFlags;
}
