#pragma once
// Accepts developers' lines and shows none of them.
#include "engine/core/Colour.h"

#include <optional>
#include <string>

class FloatingText {
public:
    static void ShowMessage(const std::string&, std::optional<engine::Colour> = {}, float = 0) {}
};
