#include "KvStoreIAPManager.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/backend/ozyx/IAPValidationRequest.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserData.h"
#include "game/economy/store/LocalShop.h"
#include "game/records/PublicId.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(KvStoreIAPManager)

namespace {
void Say(const std::string& text) { LogInfo("KvStoreIAPManager:" + text); }
} // namespace

KvStoreIAPManager& KvStoreIAPManager::Instance() {
    return sInstance ? *sInstance : World::Get().NewObject("KvStoreIAPManager").Add<KvStoreIAPManager>();
}

void KvStoreIAPManager::OnCreate() { ClaimInstance(sInstance); }

void KvStoreIAPManager::InitializeStorePurchasing(std::vector<KvIAPProduct> products) {
    m_products = std::move(products);
    if (m_products.empty()) Say("IAP Products are null or Empty");
    m_shop = std::make_unique<LocalShop>();
    m_shop->Open(*this, PublicId(OzyX::UserData::UserId()));
    for (const KvIAPProduct& product : m_products)
        Say(product.ProductId + " - " + product.Title + " - " + m_shop->GetPrice(product.ProductId));
}

void KvStoreIAPManager::InitiatePurchase(const std::string& productId, const std::string& validationPath,
                                         Callback onResult) {
    if (m_PurchaseInProgress) return Say("Please wait, purchase in progress");
    if (!m_shop) return LogError("KvStoreIAPManager:Purchasing is not initialized");
    if (std::ranges::find(m_products, productId, &KvIAPProduct::ProductId) == m_products.end())
        return LogError("KvStoreIAPManager:No product has id " + productId);
    m_PurchaseInProgress = true;
    m_waiting[productId] = std::move(onResult);
    m_shop->Purchase(productId, PublicId(OzyX::UserData::UserId()), validationPath);
}

void KvStoreIAPManager::ProcessPurchase(const ShopPurchase& purchase) {
    m_PurchaseInProgress = false;
    Say("Purchase OK: " + purchase.productId);
    const auto onReply = [this, purchase](const OzyX::IAPValidationResponse& reply) {
        const bool isAccepted = reply.status.code == OzyX::ResopnseCode::SUCCESS;
        if (isAccepted) m_shop->Confirm(purchase.orderId);
        else LogError("KvStoreIAPManager:---Receipt validation failed: " + reply.status.message);
        Answer(
            {isAccepted, purchase.productId, isAccepted ? reply.JsonData : "", isAccepted ? "" : reply.status.message});
    };
    OzyX::IAPValidationRequest()
        .SetReceipt(purchase.receipt)
        .SetIAPValidationEventKey(purchase.note)
        .Execute(IfAlive(this, onReply));
}

void KvStoreIAPManager::OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) {
    m_PurchaseInProgress = false;
    Say("Purchase failed: " + productId + ", " + ToName(reason));
    Answer({false, productId, "", ToName(reason)});
}

void KvStoreIAPManager::Answer(const PurchaseResult& result) {
    const auto waiting = m_waiting.extract(result.Product);
    if (waiting && waiting.mapped()) waiting.mapped()(result);
}

std::string KvStoreIAPManager::GetPrice(const std::string& productId, const std::vector<KvIAPProduct>& products) {
    if (!OzyX::NetworkVerifier::IsInternetAvailable()) return "IsInternetAvailable is False";
    if (m_shop) return m_shop->GetPrice(productId);
    InitializeStorePurchasing(products);
    return "The shop was not open and opens now";
}
