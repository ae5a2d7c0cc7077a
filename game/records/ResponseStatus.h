#pragma once
// The status block that replies and static data files carry.
#include "engine/core/Fields.h"

#include <string>

namespace ApiResponse {

struct ResponseStatus {
    std::string message;
    int code = 0;
    std::string code_str;
    std::string extra_data;
    FIELDS(message, code, code_str, extra_data)
};

} // namespace ApiResponse
