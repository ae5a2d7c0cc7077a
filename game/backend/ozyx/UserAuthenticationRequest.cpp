#include "UserAuthenticationRequest.h"

#include "GameData.h"
#include "RequestHandler.h"
#include "ResopnseCode.h"
#include "UserData.h"
#include "engine/core/Json.h"

namespace OzyX {

void UserAuthenticationRequest::Execute(std::function<void(const UserAuthResponse&)> callback) {
    RequestHandler().ExecuteByUserId("profile/login", [callback = std::move(callback)](const Response& response) {
        UserAuthResponse answer;
        if (response.status.code == ResopnseCode::SUCCESS) {
            answer = engine::FromJson<UserAuthResponse>(response.JsonData).value_or(UserAuthResponse{});
            UserData::SetAuthKey(answer.data.token);
            GameData::Instance().SetServerTime(answer.data.current_time);
        }
        answer.response = response;
        if (callback) callback(answer);
    });
}

} // namespace OzyX
