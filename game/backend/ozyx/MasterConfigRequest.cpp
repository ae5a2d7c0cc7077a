#include "MasterConfigRequest.h"

#include "GameData.h"
#include "MasterConfigHandler.h"
#include "OzyXSetting.h"
#include "RequestHandler.h"
#include "ResopnseCode.h"
#include "engine/platform/Device.h"
#include "game/records/PublicId.h"

#include <algorithm>

namespace OzyX {

namespace {

MasterConfigRequest::MasterConfigData Decide(const MasterConfigResponseData::Data& data) {
    MasterConfigHandler handler;
    handler.CheckForceUpdateAndMaintenence(data);
    const FuConfig& update = handler.m_update;
    const bool isClosed = handler.GetSystemMaintenanceStatus() == SystemMaintenanceStatus::UnderMaintenance;
    MasterConfigRequest::MasterConfigData result;
    result.forceUpdateData = {handler.isForceUpdateEnabled, handler.isUpdateSkippable, update.force_update_text,
                              update.skip_update_text};
    result.systemMaintenanceData = {isClosed, handler.m_maintenance.sum_text};
    return result;
}

// Switches to the environment set for this build or this device. True when that is another one.
bool ApplyBuildSpace(const BuildSpaceModifier& modifier) {
    const auto version = std::ranges::find(modifier.GameVersions, engine::GetAppInfo().version, &GameVersion::Version);
    if (version == modifier.GameVersions.end())
        return OzyXSetting::ModifyBuildSpaceConfig(modifier.DefaultBuildSpace, modifier.DefaultAppType,
                                                   modifier.DefaultGameFilesRoot, modifier.IsDebugBuild);
    for (const Detail& detail : version->Details)
        if (std::ranges::count(detail.DeviceIds, PublicId(engine::GetDevice().id)))
            return OzyXSetting::ModifyBuildSpaceConfig(detail.PointToSpace, detail.AppType, detail.GameFilesRoot,
                                                       detail.IsDebugBuild);
    return OzyXSetting::ModifyBuildSpaceConfig(version->DefaultBuildSpace, version->DefaultAppType,
                                               version->DefaultGameFilesRoot, version->IsDebugBuild);
}

} // namespace

MasterConfigRequest::MasterConfigData MasterConfigRequest::OnBaseMasterConfigResponse(const std::string& str) const {
    const auto reply = engine::FromJson<MasterConfigResponseData>(str);
    return reply && reply->data ? Decide(*reply->data) : MasterConfigData{};
}

void MasterConfigRequest::Execute(OnResponse onResponse) {
    const auto onReply = [request = *this, onResponse = std::move(onResponse)](const Response& response) mutable {
        request.OnReply(response, onResponse);
    };
    RequestHandler().ExecuteGet("common/get/config", onReply);
}

void MasterConfigRequest::OnReply(Response response, const OnResponse& onResponse) {
    if (!fakeResponse.empty()) response = {.JsonData = fakeResponse, .status = {.code = ResopnseCode::SUCCESS}};
    MasterConfigResponse result{response, {}};
    const auto reply = engine::FromJson<MasterConfigResponseData>(response.JsonData);
    if (response.status.code != ResopnseCode::SUCCESS || !reply) return onResponse(result);
    result.masterConfigData.status = reply->status;
    if (!reply->status || reply->status->code != ResopnseCode::SUCCESS || !reply->data) return onResponse(result);
    GameData::Instance().SetMasterConfigData(*reply->data);
    if (!reply->data->server_environment) return onResponse(result);
    if (!isRedirected && ApplyBuildSpace(reply->data->server_environment->build_space_modifier)) {
        isRedirected = true;
        return Execute(onResponse);
    }
    result.masterConfigData = Decide(*reply->data);
    result.masterConfigData.status = reply->status;
    onResponse(result);
}

} // namespace OzyX
