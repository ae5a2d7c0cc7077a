/*
 * Sells the products of a list for play money and hands each paid order to the listener as a
 * signed receipt. An order goes through Take, which writes it to disk, and then HandOver; it stays
 * in m_paid and in the file until Confirm removes it, and Open hands over whatever is left there.
 * Open has to come first, since it sets the listener that Purchase and Take report to. Without a
 * local store key nothing is handed over or sold.
 */
#include "LocalShop.h"

#include "ShopSheet.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/platform/Application.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/text/Localisation.h"
#include "engine/text/Text.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "service/LocalService.h"

#include <algorithm>

using namespace engine;

namespace {

std::string OrdersFile() { return DataFolder() + "shop.json"; }

struct SignedPurchase { // as platforms write it: JSON within JSON
    std::string json, signature;
    FIELDS(json, signature)
};
struct WholeReceipt {
    std::string Store, TransactionID, Payload;
    FIELDS(Store, TransactionID, Payload)
};

} // namespace

LocalShop::LocalShop() {
    const std::string list = GameFolder() + "assets/shop.json";
    std::string error;
    // If the list cannot be read, m_products keeps its empty start value: GetPrice then gives an
    // empty text for any product, and Purchase fails as Unavailable.
    m_products = FromJson<std::vector<Product>>(ReadFile(list), &error, UnknownKeys::Refuse).value_or(m_products);
    if (!error.empty()) LogError(list + ": " + error);
    if (const auto paid = FromJson<std::vector<Order>>(ReadFile(OrdersFile()))) m_paid = *paid;
    else if (FileExists(OrdersFile())) MoveFile(OrdersFile(), OrdersFile() + ".broken"); // kept, not overwritten
}

const LocalShop::Product* LocalShop::Find(const std::string& productId) const {
    const auto found = std::ranges::find(m_products, productId, &Product::id);
    return found == m_products.end() ? nullptr : &*found;
}

std::string LocalShop::GetPrice(const std::string& productId) const {
    const Product* product = Find(productId);
    // A free gift still gets a text with "$" in it, so an empty one means only that the product is
    // unknown.
    return product ? "$" + Number(product->price, "0.00") : "";
}

void LocalShop::Open(Listener& listener, const std::string& player) {
    m_listener = &listener;
    if (LocalStoreKey().empty()) return; // the server would refuse them at each start
    // Loops over a copy, as a listener that confirms during the call would change m_paid. Orders
    // of all players are handed over, and the listener sorts out the buyer. This comes before
    // GiveEarlyBird so that a gift of this player that is still waiting sets IsPreRegisteredUser
    // and no second one is made.
    for (const Order& order : std::vector(m_paid)) HandOver(order, true);
    const Application* application = Application::Current();
    if (application && application->GetOptions().Find("pre-registered") == "yes") GiveEarlyBird(player);
}

// Platforms give it once to players who signed up before the game was out.
void LocalShop::GiveEarlyBird(const std::string& player) {
    // The gift is the first product in the list with a price of 0.
    const auto gift = std::ranges::find(m_products, 0, &Product::price);
    if (gift != m_products.end() && !PlayerPrefsPlus::GetBool("IsPreRegisteredUser"))
        Take({{RandomKey(8), gift->id, player, 0, DateTime::UtcNow()}, ""});
}

void LocalShop::Purchase(const std::string& productId, const std::string& buyer, const std::string& note) {
    const Product* product = Find(productId);
    const bool isOpen = product && !LocalStoreKey().empty(); // else players would pay for nothing
    Object* sheet = isOpen ? World::Get().Instantiate(FindTemplate("Prefabs/ShopSheet")) : nullptr;
    if (!sheet) return m_listener->OnPurchaseFailed(productId, PurchaseFailure::Unavailable);
    sheet->Get<ShopSheet>()->Ask(
        Localisation::Get().Translate(product->name), GetPrice(productId),
        IfAlive(this, [this, price = product->price, productId, buyer, note](ShopSheet::Answer answer) {
            if (answer != ShopSheet::Answer::Paid)
                return m_listener->OnPurchaseFailed(productId, answer == ShopSheet::Answer::Declined
                                                                   ? PurchaseFailure::Declined
                                                                   : PurchaseFailure::Cancelled);
            Take({{RandomKey(8), productId, buyer, price, DateTime::UtcNow()}, note});
        }));
}

// Stored before the game hears of it: nothing paid is lost.
void LocalShop::Take(const Order& order) {
    m_paid.push_back(order);
    if (Store()) return HandOver(order, false);
    // Taken back, so that a later Store does not write an order the listener was told had failed.
    m_paid.pop_back();
    m_listener->OnPurchaseFailed(order.receipt.productId, PurchaseFailure::Unavailable);
}

// Signed anew: the service that runs inside the game knows only the key of this run.
void LocalShop::HandOver(const Order& order, bool isOld) {
    const SignedPurchase payload{ToJson(order.receipt), service::Sign(order.receipt, LocalStoreKey())};
    // This may refer into order, because the callers pass a temporary or a copy and never an
    // element of m_paid, which Confirm could erase during the call.
    const std::string& id = order.receipt.orderId;
    m_listener->ProcessPurchase({id, order.receipt.productId, ToJson(WholeReceipt{"GooglePlay", id, ToJson(payload)}),
                                 order.note, order.receipt.price, "USD", order.receipt.buyer, isOld});
}

void LocalShop::Confirm(const std::string& orderId) {
    std::erase_if(m_paid, [&](const Order& order) { return order.receipt.orderId == orderId; });
    Store();
}

bool LocalShop::Store() const { return WriteFile(OrdersFile(), ToJson(m_paid)); }
