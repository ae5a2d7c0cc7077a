#pragma once
// A purchase as a store confirms it. It counts once, and only for its buyer and its product.
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

#include <string>

namespace service {

struct Receipt {
    std::string orderId, productId;
    std::string buyer{}; // the account's PublicId
    double price = 0;    // that was paid
    engine::DateTime time{};
    FIELDS(orderId, productId, buyer, price, time)
};

struct Proof { // what the game hands in for it
    Receipt receipt;
    std::string signature;
    FIELDS(receipt, signature)
};

std::string Sign(const Receipt& receipt, const std::string& storeKey);

} // namespace service
