#include "Colour.h"

#include <charconv>
#include <map>

namespace engine {

namespace {
std::map<std::string, Colour, std::less<>>& Names() {
    static std::map<std::string, Colour, std::less<>> names;
    return names;
}
} // namespace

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
