#pragma once
// By this a social network lets others know who somebody is there. The network would be asked whether a token is its
// own; here whoever shares its key can tell.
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
