#pragma once
#include "Response.h"

namespace OzyX {

struct IAPValidationResponseData : BaseResponseData {
    struct Data { // parts of the reply as they were written; empty where one is missing
        std::string user_id, updated_wallet, updated_energy, updated_items, updated_scrore;
    };
    Response response; // as the library delivered it
    Data data;
};

struct IAPValidationResponse : Response {
    Response response;
    std::optional<IAPValidationResponseData> iapValidationData; // after a success
};

// Sends a store's receipt to the backend, which gives what was paid for.
class IAPValidationRequest {
public:
    IAPValidationRequest& SetReceipt(const std::string& receipt);
    IAPValidationRequest& SetIAPValidationEventKey(const std::string& path) {
        return IAPValidationEventKey = path, *this;
    }
    void Execute(std::function<void(const IAPValidationResponse&)> onResponse);

    std::string IAPValidationEventKey;      // the call's path, relative to the service
    std::string receiptForServerValidation; // the body
};

// The same, with a path made from the ids of the store and the element.
class IAPVerificationRequest {
public:
    IAPVerificationRequest& SetReceipt(const std::string& receipt) { return request.SetReceipt(receipt), *this; }
    IAPVerificationRequest& SetStoreId(const std::string& id) { return storeid = id, *this; }
    IAPVerificationRequest& SetElementID(const std::string& id) { return elementid = id, *this; }
    void Execute(std::function<void(const IAPValidationResponse&)> onResponse);

private:
    IAPValidationRequest request;
    std::string storeid, elementid;
};

} // namespace OzyX
