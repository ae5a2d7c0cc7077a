#pragma once
// What the rest of the game knows of the social network.
#include "FBWrapper.h"

class FBHandler : public engine::Component {
public:
    static inline engine::Ref<FBHandler> sInstance;
    static FBHandler& Instance(); // made at its first use

    engine::Ref<FBWrapper> fbWrapper;

    void InitFB();
    void FBLogin(const std::function<void(bool isLoggedIn)>& onAnswer = {}); // without any answer if he is logged in
    void FBLogout();

    static std::string _UserId() { return FBWrapper::UserId(); }
    static std::string _UserToken() { return FBWrapper::UserToken(); }
    static bool _IsLoggedIn() { return FBWrapper::IsLoggedIn(); }
    const std::string& _UserFirstName() const { return fbWrapper->userFirstName; }
    const std::string& _UserLastName() const { return fbWrapper->userLastName; }
    const std::string& _UserFullName() const { return fbWrapper->userFullName; }
    const engine::PictureRef& _UserProfilePic() const { return fbWrapper->userProfilePic; }

    void OnCreate() override;
};
