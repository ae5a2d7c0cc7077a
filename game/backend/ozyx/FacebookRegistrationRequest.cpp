#include "FacebookRegistrationRequest.h"

#include "RequestHandler.h"
#include "ResopnseCode.h"
#include "UserData.h"
#include "engine/core/Json.h"

namespace OzyX {

std::string FacebookRegistrationRequest::GetRequestBody() const {
    FBRegistrationRequestBody body;
    body.token = accessToken;
    return engine::ToJson(body);
}

// The server links the player whose token is sent.
void FacebookRegistrationRequest::Execute(const std::string& token, bool shouldLinkAccount, Callback callback) {
    accessToken = token;
    const auto onReply = [request = *this, callback = std::move(callback)](Response response) {
        if (!response.HasError && response.status.code == ResopnseCode::SUCCESS) {
            const auto answer = engine::FromJson<FBRegistrationResponse>(response.JsonData);
            response.HasStatus = answer && !answer->data.id.empty() && !answer->data.token.empty();
            if (response.HasStatus) request.SetUserData(answer->data);
        }
        if (!response.HasStatus)
            response.status = {.message = "The reply has no status.", .code = ResopnseCode::UN_EXPLAINED_LOCAL_ERROR};
        callback(response);
    };
    RequestHandler().ExecutePost("profile/register", GetRequestBody(), onReply, !shouldLinkAccount);
}

void FacebookRegistrationRequest::SetUserData(const Data& data) const {
    UserData::SetUserId(data.id);
    UserData::SetAuthKey(data.token);
    UserData::SetFacebookAccessToken(accessToken);
    UserData::SetConnected(true);
}

} // namespace OzyX
