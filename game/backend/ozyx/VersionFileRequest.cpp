/*
 * Builds the version file's address from the files root, the sub-directory and the configured
 * name. A successful reply goes to GameData before the caller's callback runs, so the callback
 * finds the new data there.
 */
#include "VersionFileRequest.h"

#include "GameData.h"
#include "OzyXSetting.h"
#include "PublicEventRequest.h"
#include "ResopnseCode.h"

namespace OzyX {

namespace {

// Adds a "/" only where two non-empty parts lack one: "a" and "b" give "a/b", so do "a/" and "b",
// while "a" and "" stay "a".
std::string Join(const std::string& base, const std::string& path) {
    return base.empty() || base.back() == '/' || path.empty() ? base + path : base + "/" + path;
}

} // namespace

void VersionFileRequest::Execute(Callback onResponse) {
    const auto& config = GameData::Instance().GetMasterConfigData();
    if (!config || !config->server_environment) return onResponse(Refuse("No Master Config Data found"));
    const std::string& file = config->server_environment->build_space_modifier.VersionFileNameWithExtention;
    if (file.empty()) return onResponse(Refuse("Please Check Version FileName in master config"));
    const auto onReply = [onResponse = std::move(onResponse)](const Response& response) {
        if (response.status.code == ResopnseCode::SUCCESS) GameData::Instance().SetVersionFileData(response.JsonData);
        onResponse(response);
    };
    PublicEventRequest()
        .SetURL(Join(Join(OzyXSetting::Instance().gameFilesRoot, subDirectory), file))
        .Execute(onReply, 0);
}

} // namespace OzyX
