#pragma once
#include "Response.h"

namespace OzyX {

// Links the player to an account of the social network, or logs in as the player who has it.
class FacebookRegistrationRequest {
public:
    struct FBRegistrationRequestBody {
        std::string mode = "fb", token;
        FIELDS(mode, token)
    };
    struct Data {
        std::string id, token;
        FIELDS(id, token)
    };
    struct FBRegistrationResponse : BaseResponseData {
        Data data;
        MORE_FIELDS(BaseResponseData, data)
    };

    void Execute(const std::string& token, bool shouldLinkAccount, Callback callback);
    std::string GetRequestBody() const;

private:
    void SetUserData(const Data& data) const;
    std::string accessToken;
};

} // namespace OzyX
