#include "PublicEventRequest.h"

#include "OzyXManager.h"
#include "RequestHandler.h"
#include "ResopnseCode.h"

#include <stdexcept>

namespace OzyX {

void PublicEventRequest::Execute(Callback callback, int retryCount) {
    if (retryCount < 0) throw std::out_of_range("retryCount");
    if (url.empty()) return callback(Refuse("Not Valid URL. Please check URL."));
    RequestHandler().ExecutePublicRequest(url, [callback, retryCount](const Response& response) {
        Response reply = response;
        if (!reply.HasStatus)
            reply = {.JsonData = response.JsonData, .status = {.message = "Success", .code = ResopnseCode::SUCCESS}};
        OzyXManager::Instance().Deliver(callback, std::move(reply), retryCount);
    });
}

} // namespace OzyX
