#pragma once
#include "game/backend/ozyx/ResopnseCode.h"

#include <stdexcept>
#include <string>

namespace service {

namespace code = OzyX::ResopnseCode;

// Ends a rule; whatever it did is taken back and the player gets the code.
class Refusal : public std::runtime_error {
public:
    Refusal(int statusCode, const std::string& message, std::string extra = {})
        : std::runtime_error(message), m_code(statusCode), m_extra(std::move(extra)) {}
    int m_code;
    std::string m_extra;
};

inline void Require(bool isTrue, int statusCode, const char* message) {
    if (!isTrue) throw Refusal(statusCode, message);
}

} // namespace service
