#include "StorageRequests.h"

#include "EventRequest.h"
#include "ResopnseCode.h"
#include "engine/storage/Preferences.h"

namespace OzyX {

using engine::Preferences;

void SetStorageRequest::Execute(Callback onResponse) const {
    EventRequest()
        .SetEventKey("SetUserStateMultiple")
        .SetEventQueryParams({{"version", "latest"}})
        .SetEventBodyJSON(jsonData)
        .Execute(std::move(onResponse), 0);
}

void GetStorageRequest::Execute(Callback onResponse) const {
    EventRequest().SetEventKey("GetUserState").SetEventAttributes({jsonData}).Execute(std::move(onResponse), 0);
}

void SaveDataRequest::SaveInCache() const { Preferences::Get().SetText(key, value); }

void SaveDataRequest::Save(Callback onResponse) const {
    const bool isComplete = !key.empty() && !value.empty() && value != "null";
    if (isComplete) SaveInCache();
    if (isComplete && !doNotSaveToServer) {
        engine::Table<engine::JsonText> values;
        values[key].text = value;
        return SetStorageRequest().SetJsonData(engine::ToJson(values)).Execute(std::move(onResponse));
    }
    if (!onResponse) return;
    if (isComplete) onResponse({.status = {.code = ResopnseCode::SUCCESS}});
    else onResponse(Refuse(key.empty() ? "Please Check Key" : "Please Check value"));
}

void LoadDataRequest::Load(const Callback& onResponse) const {
    const std::string text = Preferences::Get().GetText(key);
    if (!text.empty()) return onResponse({.JsonData = text, .status = {.code = ResopnseCode::SUCCESS}});
    onResponse({.HasError = true,
                .status = {.message = "No Data found in cache for this key", .code = ResopnseCode::NO_DATA_FOUND}});
}

void LoadDataRequest::LoadAsync(Callback onResponse) const {
    if (!onResponse) return;
    if (key.empty()) return onResponse(Refuse("Please Check Key"));
    GetStorageRequest().SetJsonData(key).Execute([key = key, onResponse](const Response& response) {
        if (response.status.code == ResopnseCode::SUCCESS) SaveDataRequest(key, response.JsonData).SaveInCache();
        onResponse(response);
    });
}

} // namespace OzyX
