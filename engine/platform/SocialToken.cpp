/*
 * A token travels as the Base64 of its JSON, a dot and a signature over that Base64, so the
 * signature is compared before anything is decoded.
 */
#include "SocialToken.h"

#include "engine/core/Json.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"

namespace engine {

std::string SignSocialToken(const SocialToken& token, const std::string& key) {
    const std::string content = ToBase64(ToJson(token));
    return content + "." + Sign(content, key);
}

std::optional<SocialToken> CheckSocialToken(const std::string& text, const std::string& key) {
    // Base64 has no dot, so the first one marks where the signature starts.
    const auto dot = text.find('.');
    if (key.empty() || dot == text.npos) return {};
    const std::string content = text.substr(0, dot);
    if (text.substr(dot + 1) != Sign(content, key)) return {};
    const auto token = FromJson<SocialToken>(FromBase64(content));
    return token && !token->person.empty() ? token : std::nullopt;
}

} // namespace engine
