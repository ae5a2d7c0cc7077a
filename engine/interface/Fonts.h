#pragma once
// The letters of each face at the sizes that the window needs, drawn on the sheet.
#include "Elements.h"
#include "Sheet.h"

#include <map>

namespace engine {

constexpr float RimPart = 0.05f; // how far the dark rim of letters reaches, a part of their size

// Pixels from the upper left corner of the letter's line.
struct Letter {
    float advance = 0;     // to the next one
    SheetPicture ink, rim; // empty for a space
};

// One face at one size.
struct Font {
    Face face;
    float size; // pixels
    std::map<std::uint16_t, Letter> letters;
    const Letter& Find(std::uint16_t code) const; // a question mark for one that it lacks
};

// The face of <b>, not for templates.
constexpr Face BoldText = static_cast<Face>(3);
constexpr Face BoldOf(Face face) { return face == Face::Text ? BoldText : face; }

struct Fonts {
    static std::string FileOf(Face face);             // throws where the font is not installed
    static const Font& Find(Face face, float pixels); // the best size for so many; without a window only to measure
    static void LoadForWindow(float pixelsPerUnit);   // draws the letters for a window of that scale
    static void Forget();                             // when the window closes
    static float GetScale();                          // for which the letters were made
};

} // namespace engine
