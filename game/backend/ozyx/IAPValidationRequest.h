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

// Hands a shop's receipt to the backend, which gives what was paid.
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

// The same under the path that the store's and the element's ids make.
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
