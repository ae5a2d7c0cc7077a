#include "OzySecurity.h"

#include "OzyXSetting.h"
#include "engine/storage/Cipher.h"

namespace OzyX {

namespace {
const std::string& Password(const std::string& given) {
    return given.empty() ? OzyXSetting::Instance().encryptionKey : given;
}
} // namespace

std::string OzySecurity::Encrypt(const std::string& value, const std::string& password) {
    return engine::Encrypt(value, Password(password));
}

std::string OzySecurity::Decrypt(const std::string& value, const std::string& password) {
    return engine::Decrypt(value, Password(password)).value_or("");
}

} // namespace OzyX
