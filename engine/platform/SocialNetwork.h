#pragma once
// Stands in for a social network. Whoever uses this machine has an account there, with a picture and friends; the
// settings may name another. A port puts the real network in its place.
#include "engine/graphics/Picture.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class SocialNetwork {
public:
    struct Outcome { // of a login or a post
        bool isCancelled = false;
        std::string error; // empty: it went well
    };
    struct Reply { // to a query: a text, or a picture
        std::string error{}, text{};
        PictureRef picture{};
    };
    struct Post {
        std::string to, link, title, caption, description, picture, media;
    };

    static SocialNetwork& Get();
    // What the tokens are signed with: the settings' key, else one of this run, which only the service inside the game
    // knows.
    static const std::string& GetKey();

    bool IsStarted() const { return m_isStarted; }
    void Start();
    void TellActivation() const; // reports that the game is being played; call Start first

    void LogIn(const std::vector<std::string>& permissions, std::function<void(const Outcome&)> onAnswer);
    void LogOut();
    bool IsLoggedIn() const;
    std::string GetUserId() const;
    std::string GetToken() const;                                                         // a fresh one
    void Ask(const std::string& query, std::function<void(const Reply&)> onAnswer) const; // "/me/friends"
    void Share(const Post& post, std::function<void(const Outcome&)> onAnswer) const;

private:
    bool m_isStarted = false;
};

} // namespace engine
