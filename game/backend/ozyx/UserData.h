#pragma once
#include <string>

namespace OzyX {

// Who the player is to the backend. The id is stored, the keys are not.
class UserData {
public:
    static constexpr const char* USER_ID_PREF_KEY = "ozyx_user_id";

    static std::string UserId(); // the stored one
    static void SetUserId(const std::string& id);
    static const std::string& AuthKey() { return authKey; }
    static void SetAuthKey(const std::string& key) { authKey = key; }
    static const std::string& FacebookAccessToken() { return facebookAccessToken; }
    static void SetFacebookAccessToken(const std::string& token) { facebookAccessToken = token; }
    // Whether somebody of the social network has this player, as the server last said.
    static bool IsConnected() { return isConnected; }
    static void SetConnected(bool isTrue) { isConnected = isTrue; }

    static void Reset(); // forgets the identity for good
    static void ResetAuthKey() { authKey.clear(); }

    static bool IsRegistered() { return !UserId().empty(); }
    static bool IsAutherized() { return IsRegistered() && !authKey.empty(); }
    static bool IsFBAutherized() { return !facebookAccessToken.empty(); }

private:
    static inline std::string authKey, facebookAccessToken;
    static inline bool isConnected = false;
};

} // namespace OzyX
