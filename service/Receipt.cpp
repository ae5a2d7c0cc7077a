#include "Receipt.h"

#include "engine/core/Json.h"
#include "engine/storage/Cipher.h"

namespace service {

std::string Sign(const Receipt& receipt, const std::string& storeKey) {
    return engine::Sign(engine::ToJson(receipt), storeKey);
}

} // namespace service
