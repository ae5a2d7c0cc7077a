#pragma once
// Where each letter of a label stands. The same with and without a window.
#include "Elements.h"

namespace engine {

// What a tag gives to the letters in it.
struct TextSpan {
    bool isBold = false, hasColour = false;
    Colour colour;
    std::string link;
    bool operator==(const TextSpan&) const = default;
};

struct TextLetter {
    std::uint16_t code = 0;
    std::uint16_t span = 0;
    Vec2 at{0}; // of its line's upper left corner from the rectangle's, down; units
    float width = 0;
};

struct TextBlock {
    std::vector<TextLetter> letters;
    std::vector<TextSpan> spans;
    Vec2 size{0};
    float letterSize = 0; // smaller than asked for where it had to shrink
};

// `isFree`: without shrinking or aligning, for measuring.
TextBlock SetType(const Label& label, Vec2 room, bool isFree = false);

// The next letter of UTF-8; broken bytes and letters beyond the fonts' reach become a question mark.
std::uint16_t ReadLetter(std::string_view text, std::size_t& at);

} // namespace engine
