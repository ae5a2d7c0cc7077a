#pragma once
// Purchases for tools, without the game's store: each receipt is sent to the server under a given path, and confirmed
// to the shop once the server has accepted it.
#include "engine/core/Component.h"
#include "game/economy/store/Shop.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

struct KvIAPProduct {
    std::string ProductId, Title;
};

class KvStoreIAPManager : public engine::Component, private Shop::Listener {
public:
    struct PurchaseResult {
        bool IsSuccess = false; // the server has accepted the receipt
        std::string Product;    // id
        std::string JsonData;   // the server's reply
        std::string error;      // if it failed
    };
    using Callback = std::function<void(const PurchaseResult&)>;

    static KvStoreIAPManager& Instance(); // created at its first use

    void InitializeStorePurchasing(std::vector<KvIAPProduct> products);
    // While another purchase is under way, only logs that and never calls back.
    void InitiatePurchase(const std::string& productId, const std::string& validationPath, Callback onResult);
    std::string GetPrice(const std::string& productId, const std::vector<KvIAPProduct>& products);

    void OnCreate() override;

private:
    void ProcessPurchase(const ShopPurchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) override;
    void Answer(const PurchaseResult& result);

    static inline engine::Ref<KvStoreIAPManager> sInstance;
    std::unique_ptr<Shop> m_shop;
    std::vector<KvIAPProduct> m_products;
    std::map<std::string, Callback> m_waiting; // by product
    bool m_PurchaseInProgress = false;         // until the shop has answered
};
