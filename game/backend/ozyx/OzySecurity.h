#pragma once
#include <string>

namespace OzyX {

// Encrypts texts with a password, else with the settings' encryption key.
struct OzySecurity {
    static std::string Encrypt(const std::string& value, const std::string& password = {});
    static std::string Decrypt(const std::string& value,
                               const std::string& password = {}); // empty when it does not fit
};

} // namespace OzyX
