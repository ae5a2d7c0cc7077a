#pragma once
// Keys, fingerprints and text under a password.
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string RandomKey(std::size_t bytes = 32);                     // hexadecimal, not to be guessed
std::string Fingerprint(std::string_view text);                    // SHA-256, hexadecimal
std::string Md5(std::string_view text);                            // hexadecimal; detects damage, not tampering
std::string Sign(const std::string& text, const std::string& key); // hexadecimal; only who has the key can make it

// AES-256-GCM under a key derived from the password; the result is Base64 text. Decrypting gives none for
// a wrong password or changed text.
std::string Encrypt(std::string_view text, std::string_view password);
std::optional<std::string> Decrypt(std::string_view text, std::string_view password);

} // namespace engine
