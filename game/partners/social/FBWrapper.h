#pragma once
// The game's wrapper of a social network: who the player is there, and who his friends are.
#include "engine/core/Component.h"
#include "engine/graphics/Picture.h"

#include <functional>
#include <string>
#include <vector>

struct Friends {
    std::string id, name;
    engine::PictureRef pic;
};

class FBWrapper : public engine::Component {
public:
    using Callback = std::function<void()>;
    using PictureCallback = std::function<void(const engine::PictureRef&)>;

    static inline engine::Ref<FBWrapper> sInstance;
    static FBWrapper& Instance(); // made at its first use

    void InitFB();
    // One of the two is called, once.
    void FBLogin(const Callback& aSuccessCallback, const Callback& aFailCallback);
    void FBLogout(const Callback& aSuccessCallback);
    static bool IsLoggedIn();
    static std::string UserId(); // of the last login, also of an earlier run; empty before the first
    static std::string UserToken();

    void GetPlayerInfo();                                                         // fills in what follows
    std::string userFullName, userFirstName, userLastName, userGender, userEmail; // empty: the network doesn't tell
    engine::PictureRef userProfilePic;
    std::vector<Friends> userFriendsList;                // in the order in which their pictures come
    Callback PlayerProfileRetrieved, PlayerPicRetrieved; // either may be none

    void GetFriendProfilePicFromFB(const std::string& aFbId, const PictureCallback& aCallback) const;
    void FBShare(const Callback& successCallback, const Callback& failCallback, const std::string& _Shareto,
                 const std::string& _Title, const std::string& _Caption, const std::string& _Description,
                 const std::string& _ImgURI, const std::string& _MediaSource) const;
    std::string appLinkURL; // where a shared post leads

    engine::PictureRef _SpriteDefaultProfilePic;

    void OnCreate() override { ClaimInstance(sInstance); }

private:
    void TakeProfile(const std::string& json);
    void TakeFriends(const std::string& json);
};
