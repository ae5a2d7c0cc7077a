#pragma once
#include <optional>
#include <string>

namespace OzyX {

// What the server is told of a purchase: the payload of the shop's receipt, with the purchase data as an object under
// "receipt" and the shop's signature beside it. None when the text is no receipt.
std::optional<std::string> WriteReceiptBody(const std::string& receipt);

} // namespace OzyX
