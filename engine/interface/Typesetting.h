#pragma once
// Where each letter of a label stands. The same with and without a window.
#include "Elements.h"

struct ImFont;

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

// A letter with a dark rim of RimPart, as a picture in the letters' sheet; pixels from its line's corner.
struct RimmedLetter {
    Vec2 low{0}, high{0}, uvLow{0}, uvHigh{0};
};
constexpr float RimPart = 0.05f;

// The face of <b>, not for templates.
constexpr Face BoldText = static_cast<Face>(3);
constexpr Face BoldOf(Face face) { return face == Face::Text ? BoldText : face; }

struct Fonts {
    // The best size of a face for so many pixels; its FontSize is the one it was made for.
    static const ImFont& Find(Face face, float pixels);
    static std::string FileOf(Face face); // throws where the font is not installed
    static const RimmedLetter* FindRim(const ImFont& font, std::uint16_t code); // of a glyph
    // Draws the letters for a window of that scale into the texture of the drawing library.
    static void LoadForWindow(float pixelsPerUnit);
    static void Forget();    // when the window closes
    static float GetScale(); // for which the letters were made
};

} // namespace engine
