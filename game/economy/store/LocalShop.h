#pragma once
// Stands in for a platform's shop: a sheet asks, play money pays, and receipts are signed as the service wants them.
// Its products are in assets/shop.json; what was paid and not confirmed, in the player's folder.
#include "Shop.h"
#include "engine/core/Life.h"
#include "service/Receipt.h"

#include <vector>

class LocalShop : public Shop, public engine::Living {
public:
    LocalShop();
    void Open(Listener& listener, const std::string& player) override;
    std::string GetPrice(const std::string& productId) const override;
    void Purchase(const std::string& productId, const std::string& buyer, const std::string& note) override;
    void Confirm(const std::string& orderId) override;

private:
    struct Product {
        std::string id, name; // text key
        double price = 0;
        FIELDS(id, name, price)
    };
    struct Order {
        service::Receipt receipt;
        std::string note;
        FIELDS(receipt, note)
    };
    const Product* Find(const std::string& productId) const;
    void GiveEarlyBird(const std::string& player);
    void Take(const Order& order); // takes the money
    void HandOver(const Order& order, bool isOld);
    bool Store() const;

    std::vector<Product> m_products;
    std::vector<Order> m_paid;
    Listener* m_listener = nullptr;
};
