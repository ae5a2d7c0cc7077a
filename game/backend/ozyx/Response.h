#pragma once
// What every request callback receives.
#include "engine/core/Fields.h"

#include <functional>
#include <optional>
#include <string>

namespace OzyX {

struct Status {
    std::string message{};
    int code = 0; // 200, a server code or a local one (ResopnseCode)
    std::string code_str{};
    std::string extra_data{};
    FIELDS(message, code, code_str, extra_data)
};

// The envelope of every backend reply; the payload stands beside it.
struct BaseResponseData {
    std::optional<Status> status;
    FIELDS(status)
};

struct Response {
    // True for what never reached the server and for a fake reply, false for every server refusal: test
    // status.code, never this flag.
    bool HasError = false;
    std::string Error{};
    std::string JsonData{};
    Status status{};
    bool HasStatus = true; // a reply without an envelope has none
};

// The response to a request that is refused before it is sent.
Response Refuse(const std::string& message);

using Callback = std::function<void(const Response&)>;

} // namespace OzyX
