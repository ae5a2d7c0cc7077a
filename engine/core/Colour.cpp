#include "Colour.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

namespace engine {

namespace {
std::map<std::string, Colour, std::less<>>& Names() {
    static std::map<std::string, Colour, std::less<>> names;
    return names;
}
} // namespace

std::uint32_t Pack(const Colour& colour) {
    const auto part = [](float value) {
        return static_cast<std::uint32_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
    };
    return part(colour.r) | part(colour.g) << 8 | part(colour.b) << 16 | part(colour.a) << 24;
}

void NameColour(const std::string& name, const Colour& colour) { Names()[name] = colour; }

bool FindColour(std::string_view text, Colour& colour) {
    if (const auto it = Names().find(text); it != Names().end()) {
        colour = it->second;
        return true;
    }
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc{} || end != text.data() + text.size()) return false;
    colour = text.size() == 9 ? Hex(value >> 8, static_cast<float>(value & 255) / 255) : Hex(value);
    return true;
}

} // namespace engine
