#pragma once
// What the game asks of a platform's shop, where players pay with money.
#include "engine/core/Names.h"

#include <string>

NAMED_ENUM(PurchaseFailure, Unavailable, Cancelled, Declined)

struct ShopPurchase { // a paid one
    std::string orderId, productId;
    std::string receipt; // JSON with "Store", "TransactionID" and "Payload"
    std::string note;    // as passed to Purchase
    double price = 0;
    std::string currency{}; // its ISO code
    std::string buyer{};    // the player who paid
    bool isOld = false;     // paid in an earlier run
};

class Shop {
public:
    class Listener {
    public:
        virtual void ProcessPurchase(const ShopPurchase& purchase) = 0;
        virtual void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) = 0;

    protected:
        ~Listener() = default;
    };

    virtual ~Shop() = default;
    // Hands over what was paid and never confirmed (the game may have ended in between), and what the player gets as a
    // gift.
    virtual void Open(Listener& listener, const std::string& player) = 0;
    virtual std::string GetPrice(const std::string& productId) const = 0; // for players; empty: not on sale
    virtual void Purchase(const std::string& productId, const std::string& buyer, const std::string& note) = 0;
    virtual void Confirm(const std::string& orderId) = 0; // the player has it
};
