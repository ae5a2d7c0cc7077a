#include "Response.h"

#include "ResopnseCode.h"

namespace OzyX {

Response Refuse(const std::string& message) {
    return {.HasError = true, .Error = message, .status = {.message = message, .code = ResopnseCode::BAD_REQUEST}};
}

} // namespace OzyX
