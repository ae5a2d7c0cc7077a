#pragma once
#include "Response.h"

namespace OzyX {

// Connects the player with a social network:  FacebookConnectRequest().SetAccessToken(token).Execute(callback);
// ERR_USER_EXISTS says that the account there belongs to another player, who is named in extra_data. Without linking,
// the game logs in as that player.
class FacebookConnectRequest {
public:
    FacebookConnectRequest& SetAccessToken(const std::string& token) { return accessToken = token, *this; }
    FacebookConnectRequest& ShouldLinkAccount(bool isWanted) { return shouldLinkAccount = isWanted, *this; }
    void Execute(const Callback& callback) const;

private:
    std::string accessToken;
    bool shouldLinkAccount = true;
};

} // namespace OzyX
