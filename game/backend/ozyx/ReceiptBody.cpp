#include "ReceiptBody.h"

#include "engine/core/Json.h"

using namespace engine;

namespace OzyX {

namespace {
struct ShopReceipt {
    std::string Payload;
    FIELDS(Payload)
};
} // namespace

std::optional<std::string> WriteReceiptBody(const std::string& receipt) {
    const auto whole = FromJson<ShopReceipt>(receipt);
    auto payload = whole ? FromJson<Table<JsonText>>(whole->Payload) : std::nullopt;
    if (!payload) return {};
    if (const JsonText* quoted = payload->Find("json")) {
        const auto data = FromJson<std::string>(quoted->text);
        const auto purchase = data ? FromJson<JsonText>(*data) : std::nullopt;
        if (!purchase) return {};
        payload->Erase("json");
        (*payload)["receipt"] = *purchase;
    }
    return ToJson(*payload);
}

} // namespace OzyX
