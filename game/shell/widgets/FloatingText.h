#pragma once
// A stub: developers' messages are not shown.
#include "engine/core/Colour.h"

#include <optional>
#include <string>

class FloatingText {
public:
    static void ShowMessage(const std::string&, std::optional<engine::Colour> = {}, float = 0) {}
};
