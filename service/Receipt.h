#pragma once
// A purchase as a store confirms it. It counts once, and only for its product.
#include "engine/core/Fields.h"

#include <string>

namespace service {

struct Receipt {
    std::string orderId, productId;
    FIELDS(orderId, productId)
};

std::string Sign(const Receipt& receipt, const std::string& storeKey);

} // namespace service
