#include "IAPValidationRequest.h"

#include "ReceiptBody.h"
#include "RequestHandler.h"
#include "ResopnseCode.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

using engine::FromJson, engine::JsonText, engine::Table;

namespace OzyX {

namespace {

struct Reply {
    Table<JsonText> data;
    FIELDS(data)
};

IAPValidationResponseData ReadReply(const Response& response) {
    IAPValidationResponseData read;
    read.response = response;
    const auto reply = FromJson<Reply>(response.JsonData);
    const auto take = [&](const char* part, std::string& text) {
        if (const JsonText* found = reply ? reply->data.Find(part) : nullptr) text = found->text;
    };
    take("user_id", read.data.user_id);
    take("updated_wallet", read.data.updated_wallet);
    take("updated_energy", read.data.updated_energy);
    take("updated_items", read.data.updated_items);
    take("updated_scrore", read.data.updated_scrore); // as the backend spells it
    return read;
}

} // namespace

// An invalid receipt leaves the body as it was; the backend then refuses it.
IAPValidationRequest& IAPValidationRequest::SetReceipt(const std::string& receipt) {
    if (const auto body = WriteReceiptBody(receipt)) receiptForServerValidation = *body;
    else engine::LogWarning("The product's receipt does not contain enough information.");
    return *this;
}

void IAPValidationRequest::Execute(std::function<void(const IAPValidationResponse&)> onResponse) {
    RequestHandler handler;
    handler.SetCustomHeader({{"Validate", "google"}});
    handler.ExecutePut(IAPValidationEventKey, receiptForServerValidation, [onResponse](const Response& response) {
        IAPValidationResponse answer{response, response, {}};
        if (response.status.code == ResopnseCode::SUCCESS) answer.iapValidationData = ReadReply(response);
        if (onResponse) onResponse(answer);
    });
}

void IAPVerificationRequest::Execute(std::function<void(const IAPValidationResponse&)> onResponse) {
    request.SetIAPValidationEventKey("inventory/user/purchase/" + storeid + "/" + elementid)
        .Execute(std::move(onResponse));
}

} // namespace OzyX
