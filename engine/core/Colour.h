#pragma once
// A colour with its opacity, each part 0..1.
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Colour&) const = default;
    Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Colour operator*(const Colour& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
};

// Hex(0xFFC629) is the gold of the theme.
constexpr Colour Hex(std::uint32_t rgb, float a = 1) {
    return {static_cast<float>((rgb >> 16) & 255) / 255, static_cast<float>((rgb >> 8) & 255) / 255,
            static_cast<float>(rgb & 255) / 255, a};
}

// 0xAABBGGRR, as pictures and vertices hold it.
std::uint32_t Pack(const Colour& colour);

// By a name given to NameColour, or "#RRGGBB" and "#RRGGBBAA".
bool FindColour(std::string_view text, Colour& colour);
void NameColour(const std::string& name, const Colour& colour);

} // namespace engine
