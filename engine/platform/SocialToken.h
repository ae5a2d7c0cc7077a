#pragma once
// Proves to the game's server who a player is on the social network. A real network would be asked whether the token is
// its own; here whoever has the key can check it.
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

#include <optional>
#include <string>

namespace engine {

struct SocialToken {
    std::string person; // his id there
    DateTime until;
    FIELDS(person, until)
};

std::string SignSocialToken(const SocialToken& token, const std::string& key);
std::optional<SocialToken> CheckSocialToken(const std::string& text, const std::string& key); // none: not the network's

} // namespace engine
