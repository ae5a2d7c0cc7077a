/*
 * Opens the shop in steps and lets buttons buy from it. Open waits for the internet, logs in a
 * dummy user, waits until that user is authorized, and then gives the product list to
 * KvStoreIAPManager. Purchase picks a product by its button's number and shows the outcome in the
 * same label that Open uses.
 */
#include "StoreIAPDemo.h"

#include "KvStoreIAPManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/UserData.h"

using namespace engine;

REGISTER_COMPONENT(StoreIAPDemo)

void StoreIAPDemo::OnStart() { StartRoutine(Open()); }

Routine StoreIAPDemo::Open() {
    co_await Until([] { return OzyX::NetworkVerifier::IsInternetAvailable(); });
    OzyX::DeviceAuthenticationRequest().SetDummyUser("1000001").Execute({}, 0);
    // The login gets an empty callback, so its success is seen here by polling UserData. There is
    // no time limit.
    co_await Until([] { return OzyX::UserData::IsAutherized(); });
    std::vector<KvIAPProduct> products;
    // The second value is the part after the last dot: "com.shop.coins" gives "coins". Without a
    // dot, rfind gives npos, npos + 1 wraps to 0, and the whole id is used.
    for (const std::string& id : m_products) products.push_back({id, id.substr(id.rfind('.') + 1)});
    KvStoreIAPManager::Instance().InitializeStorePurchasing(products);
    m_message->SetText("The shop is open");
}

void StoreIAPDemo::OnFrame() {
    m_internet->SetText(std::string("IsInternetAvailable:- ") +
                        (OzyX::NetworkVerifier::IsInternetAvailable() ? "True" : "False"));
}

void StoreIAPDemo::Purchase(int button) {
    const auto index = static_cast<std::size_t>(button);
    // The two lists run in parallel, one entry a button; at() throws for a number outside either
    // of them.
    KvStoreIAPManager::Instance().InitiatePurchase(
        m_products.at(index), "inventory/user/purchase/" + m_storeId + "/" + m_elements.at(index),
        IfAlive(this, [this](const KvStoreIAPManager::PurchaseResult& result) {
            m_message->SetText(result.IsSuccess ? "Purchase Success" : "Purchase Failed: " + result.error);
        }));
}
