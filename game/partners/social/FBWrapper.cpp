/*
 * Logs the player in to the social network and collects his profile, picture and friends. After a
 * login, GetPlayerInfo sends three requests whose answers arrive independently and fill the public
 * fields; PlayerProfileRetrieved and PlayerPicRetrieved tell of the first two. The id and token of
 * the login are stored, so that UserId and UserToken can answer without asking the network.
 */
#include "FBWrapper.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/SocialNetwork.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/Utilities.h"

using namespace engine;

namespace {

// SocialAccount.cpp reads the name under the same key as NameKey, so the two have to change
// together.
constexpr const char *IdKey = "K_FBID", *TokenKey = "K_FBUSER_TOKEN", *NameKey = "K_USER_NAME";

// The fields bear the names of the keys in the network's reply, so renaming one would leave it
// empty.
struct Profile {
    std::string name, first_name, last_name, gender, email;
    FIELDS(name, first_name, last_name, gender, email)
};

struct FriendList {
    struct Friend {
        std::string id, name;
        FIELDS(id, name)
    };
    std::vector<Friend> data;
    FIELDS(data)
};

void Log(const std::string& text) {
    if (Utilities::m_canDisplayLogs) LogInfo("Social network: " + text);
}

// Calls at most one of the two: onSuccess if the outcome is neither cancelled nor has an error,
// else onFail. Either may be empty.
void Finish(const SocialNetwork::Outcome& outcome, const FBWrapper::Callback& onSuccess,
            const FBWrapper::Callback& onFail) {
    const bool isDone = !outcome.isCancelled && outcome.error.empty();
    if (!isDone) Log(outcome.isCancelled ? "cancelled" : outcome.error);
    if (const FBWrapper::Callback& tell = isDone ? onSuccess : onFail) tell();
}

} // namespace

FBWrapper& FBWrapper::Instance() { return OzyX::FindOrMake(sInstance, "FBWrapper"); }

void FBWrapper::InitFB() {
    SocialNetwork& network = SocialNetwork::Get();
    // The network is started once; later calls just tell it that the game is active.
    if (network.IsStarted()) network.TellActivation();
    else network.Start();
}

bool FBWrapper::IsLoggedIn() { return SocialNetwork::Get().IsLoggedIn(); }
std::string FBWrapper::UserId() { return PlayerPrefsPlus::GetString(IdKey); }
std::string FBWrapper::UserToken() { return PlayerPrefsPlus::GetString(TokenKey); }

void FBWrapper::FBLogin(const Callback& aSuccessCallback, const Callback& aFailCallback) {
    const auto onAnswer = [this, aSuccessCallback, aFailCallback](const SocialNetwork::Outcome& outcome) {
        // The network is asked, not the outcome: if an earlier login still stands, a cancelled one
        // refreshes the data too, yet ends in aFailCallback.
        if (IsLoggedIn()) {
            GetPlayerInfo();
            PlayerPrefsPlus::SetString(IdKey, SocialNetwork::Get().GetUserId());
            // The token has to be stored before Finish, because SocialAccount reads it from within
            // the callback.
            PlayerPrefsPlus::SetString(TokenKey, SocialNetwork::Get().GetToken());
        }
        Finish(outcome, aSuccessCallback, aFailCallback);
    };
    SocialNetwork::Get().LogIn({"public_profile", "email", "user_friends"}, IfAlive(this, onAnswer));
}

// Does nothing when nobody is logged in, and then the callback is not called either. The stored id
// stays, so UserId goes on naming the last user.
void FBWrapper::FBLogout(const Callback& aSuccessCallback) {
    if (!IsLoggedIn()) return;
    SocialNetwork::Get().LogOut();
    PlayerPrefsPlus::DeleteKey(TokenKey);
    if (aSuccessCallback) aSuccessCallback();
}

void FBWrapper::GetPlayerInfo() {
    using Reply = SocialNetwork::Reply;
    const SocialNetwork& network = SocialNetwork::Get();
    network.Ask("/me?fields=id,name,first_name,last_name,gender,email,age_range",
                IfAlive(this, [this](const Reply& reply) {
                    if (reply.error.empty()) TakeProfile(reply.text);
                    else Log(reply.error);
                }));
    network.Ask("/me/picture?type=square&height=168&width=168", IfAlive(this, [this](const Reply& reply) {
                    // A reply without a picture gives the default one, and PlayerPicRetrieved is
                    // called in both cases.
                    userProfilePic = reply.picture ? reply.picture : _SpriteDefaultProfilePic;
                    if (PlayerPicRetrieved) PlayerPicRetrieved();
                }));
    network.Ask("/me/friends", IfAlive(this, [this](const Reply& reply) { TakeFriends(reply.text); }));
}

void FBWrapper::TakeProfile(const std::string& json) {
    // Text that can't be read gives an empty profile, which empties the fields and the stored name
    // as well.
    const Profile profile = FromJson<Profile>(json).value_or(Profile{});
    userFullName = profile.name;
    userFirstName = profile.first_name;
    userLastName = profile.last_name;
    userGender = profile.gender;
    userEmail = profile.email;
    // Stored before the callback, as those who hear of the profile through SocialAccount may ask
    // for the name at once.
    PlayerPrefsPlus::SetString(NameKey, userFullName);
    if (PlayerProfileRetrieved) PlayerProfileRetrieved();
}

void FBWrapper::TakeFriends(const std::string& json) {
    const FriendList friends = FromJson<FriendList>(json).value_or(FriendList{});
    // A reply without friends, such as a failed one, leaves the earlier list as it is.
    if (!friends.data.empty()) userFriendsList.clear();
    for (const auto& each : friends.data)
        GetFriendProfilePicFromFB(each.id, IfAlive(this, [this, each](const PictureRef& picture) {
                                      // A friend joins the list when his picture, or the default
                                      // in its place, has come, so the list is incomplete until
                                      // the last answer.
                                      userFriendsList.push_back({each.id, each.name, picture});
                                  }));
}

void FBWrapper::GetFriendProfilePicFromFB(const std::string& aFbId, const PictureCallback& aCallback) const {
    SocialNetwork::Get().Ask("/" + aFbId + "/picture",
                             IfAlive(this, [this, aCallback](const SocialNetwork::Reply& reply) {
                                 aCallback(reply.picture ? reply.picture : _SpriteDefaultProfilePic);
                             }));
}

void FBWrapper::FBShare(const Callback& successCallback, const Callback& failCallback, const std::string& _Shareto,
                        const std::string& _Title, const std::string& _Caption, const std::string& _Description,
                        const std::string& _ImgURI, const std::string& _MediaSource) const {
    // Filled by position, so the order here has to be that of the members of Post.
    const SocialNetwork::Post post{_Shareto, appLinkURL, _Title, _Caption, _Description, _ImgURI, _MediaSource};
    // The answer uses nothing of this object and therefore needs no IfAlive.
    SocialNetwork::Get().Share(post, [successCallback, failCallback](const SocialNetwork::Outcome& outcome) {
        Finish(outcome, successCallback, failCallback);
    });
}
