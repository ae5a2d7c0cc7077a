#include "FacebookConnectRequest.h"

#include "FacebookRegistrationRequest.h"
#include "UserAuthenticationRequest.h"
#include "UserData.h"

namespace OzyX {

void FacebookConnectRequest::Execute(const Callback& callback) const {
    if (accessToken.empty()) return callback(Refuse("Please check Access-Token"));
    if (!UserData::IsFBAutherized())
        return FacebookRegistrationRequest().Execute(accessToken, shouldLinkAccount, callback);
    if (!UserData::IsRegistered()) return callback(Refuse("This state cannot occur."));
    UserAuthenticationRequest().Execute(
        [callback](const UserAuthenticationRequest::UserAuthResponse& answer) { callback(answer.response); });
}

} // namespace OzyX
