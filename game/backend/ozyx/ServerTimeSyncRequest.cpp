#include "ServerTimeSyncRequest.h"

#include "GameData.h"
#include "OzyXSetting.h"
#include "PublicEventRequest.h"
#include "ResopnseCode.h"

namespace OzyX {

void ServerTimeSyncRequest::Execute(Callback onResponse) {
    PublicEventRequest()
        .SetURL(OzyXSetting::Host() + Path)
        .Execute(
            [onResponse = std::move(onResponse)](const Response& response) {
                if (response.status.code != ResopnseCode::SUCCESS) return;
                const auto reply = engine::FromJson<Root>(response.JsonData);
                if (!reply) return;
                GameData::Instance().SetServerTime(reply->data.time_str);
                if (onResponse) onResponse(response);
            },
            0);
}

} // namespace OzyX
