/*
 * Renders the letters of each listed face with FreeType at several sizes and hands their pictures
 * to the sheet. LoadForWindow sets the scale and runs CutAll, which opens the font files; Cut
 * fills a Font letter by letter, and TakeInk and Thicken make the stamps of ink and rim that go to
 * Sheet. Find then picks the best size among these shared fonts, and makes them itself, with
 * measures but no pictures, when there are none. A reference that Find returned dies at the next
 * loading or Forget.
 */
#include "Fonts.h"

#include "engine/text/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <memory>
#include <stdexcept>

namespace engine {

namespace {

std::deque<Font> s_fonts; // they stay in place: stamps refer to their letters
float s_scale = 1;
constexpr float LargestScale = 2; // of larger letters the sheet would outgrow graphics cards: they are stretched

// Both ends belong to it. The last must stay below 0xFFFF, or the 16-bit counter in Cut would wrap
// round and never end.
struct Range {
    std::uint16_t first, last;
};
// English, Spanish, French and German, with dashes, quotes, dots, euro and trade mark. Titles are all capitals.
const std::vector<Range> Capitals{{0x20, 0x60},     {0x7B, 0xDF},     {0x152, 0x152},  {0x178, 0x178},
                                  {0x2013, 0x2026}, {0x20AC, 0x20AC}, {0x2122, 0x2122}};
const std::vector<Range> Letters{{0x20, 0xFF},     {0x152, 0x153},   {0x178, 0x178},
                                 {0x2013, 0x2026}, {0x20AC, 0x20AC}, {0x2122, 0x2122}};
// Players' names and messages come from everywhere.
const std::vector<Range> ManyLetters{{0x20, 0x17F}, {0x2013, 0x2026}, {0x20AC, 0x20AC}, {0x2122, 0x2122}};

struct Source {
    Face face;
    std::vector<const char*> files; // the first that there is
    float above, below;             // its line, from the base line, parts of the em: editions of a font differ
    const std::vector<Range>& letters;
    std::vector<float> sizes; // units
};
// FileOf and Find use what they find without a test, so a face needs a row here before it is asked
// for. Sizes must rise within a row: Find takes the first that is large enough.
const Source Sources[] = {
    {Face::Title, // its newer edition has but one weight, the bold one
     {"opentype/bebas-neue/BebasNeue-Bold.otf", "opentype/bebas-neue/BebasNeue-Regular.otf"},
     0.75f,
     0.25f,
     Capitals,
     {32, 44, 64, 96, 140}},
    {Face::Heavy, {"opentype/league-spartan/LeagueSpartan-Black.otf"}, 0.7f, 0.22f, Letters, {26, 44}},
    {Face::Text, {"truetype/lato/Lato-Bold.ttf"}, 0.805f, 0.195f, ManyLetters, {20, 26, 36}},
    {BoldText, {"truetype/lato/Lato-Black.ttf"}, 0.805f, 0.195f, Letters, {26, 36}},
};

// Spreads each spot of a letter to a disc: one picture of the rim instead of eight copies around the letter.
Stamp Thicken(const Stamp& ink, SheetPicture& picture, float radius) {
    // Half a pixel more than the radius, for the soft edge: size 44 gives a radius of 2.2 and a
    // margin of 3.
    const int margin = static_cast<int>(std::ceil(radius + 0.5f));
    picture.low = ink.picture.low - Vec2(margin), picture.high = ink.picture.high + Vec2(margin);
    Stamp rim{picture, ink.wide + 2 * margin, ink.high + 2 * margin, {}};
    // Filled with zeros, from which the maximum below starts.
    rim.opacity.resize(static_cast<std::size_t>(rim.wide * rim.high));
    for (int down = -margin; down <= margin; ++down)
        for (int right = -margin; right <= margin; ++right) {
            const float distance = std::hypot(static_cast<float>(right), static_cast<float>(down));
            // Full up to half a pixel inside the radius, nothing from half a pixel outside. With
            // radius 2.2 a spot at distance 2 weighs 0.7 * 256, cut to 179, and turns opacity 255
            // into 178.
            const int weight = static_cast<int>(std::clamp(radius + 0.5f - distance, 0.0f, 1.0f) * 256);
            if (weight == 0) continue;
            const std::uint8_t* source = ink.opacity.data();
            for (int y = 0; y < ink.high; ++y) {
                // The margin keeps this inside the rim even where down and right are at their
                // lowest, -margin.
                std::uint8_t* target = &rim.opacity[0] + (y + margin + down) * rim.wide + margin + right;
                for (int x = 0; x < ink.wide; ++x) {
                    const auto value = static_cast<std::uint8_t>(*source++ * weight >> 8);
                    // The maximum, not the sum: overlapping copies of the letter must not make
                    // soft parts solid.
                    target[x] = std::max(target[x], value);
                }
            }
        }
    return rim;
}

// Copies the bitmap out of FreeType's slot, which the next loaded letter overwrites. The picture's
// place counts down from the top of the line: with base 20 and a bitmap that reaches 14 above the
// base line, it starts at 6.
Stamp TakeInk(const FT_GlyphSlotRec& drawn, float base, SheetPicture& picture) {
    const FT_Bitmap& bitmap = drawn.bitmap;
    // The stamp refers to the picture, so Thicken sees the corners that are set after this.
    Stamp ink{picture, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}};
    picture.low = Vec2(drawn.bitmap_left, base - static_cast<float>(drawn.bitmap_top));
    picture.high = picture.low + Vec2(ink.wide, ink.high);
    for (int y = 0; y < ink.high; ++y) {
        // Rows are a pitch apart, which may be more than their width, so they are copied one at a
        // time.
        const std::uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        ink.opacity.insert(ink.opacity.end(), row, row + ink.wide);
    }
    return ink;
}

// Without stamps only measures.
void Cut(FT_Face face, Font& font, const std::vector<Range>& letters, std::vector<Stamp>* stamps) {
    // This kind of request makes ascender minus descender span the size, so CutAll must set those
    // two first. Heavy has 0.7 + 0.22 = 0.92 of an em, so at size 44 its em is about 47.8 pixels.
    FT_Size_RequestRec size{FT_SIZE_REQUEST_TYPE_REAL_DIM, 0, static_cast<FT_Long>(font.size) * 64, 0, 0};
    FT_Request_Size(face, &size);
    // FreeType counts in 64ths of a pixel: 700 becomes 10.9 and is rounded up to 11.
    const auto whole = [](FT_Pos part) { return std::ceil(static_cast<float>(part) / 64); };
    const float base = whole(face->size->metrics.ascender);
    const int how = FT_LOAD_NO_BITMAP | (stamps ? FT_LOAD_RENDER : FT_LOAD_DEFAULT);
    for (const Range& range : letters)
        for (std::uint16_t code = range.first; code <= range.last; ++code) {
            // A code that the font lacks or that fails to load gets no entry, so that Font::Find
            // falls back to the question mark.
            if (!FT_Get_Char_Index(face, code) || FT_Load_Char(face, code, how)) continue;
            Letter& letter = font.letters[code];
            letter.advance = whole(face->glyph->advance.x);
            // A space keeps its advance but gets no stamps, and its pictures stay empty.
            if (!stamps || face->glyph->bitmap.width == 0) continue;
            const Stamp ink = TakeInk(*face->glyph, base, letter.ink);
            stamps->push_back(Thicken(ink, letter.rim, font.size * RimPart));
            stamps->push_back(ink);
        }
    font.letters['\n'] = {};
    // Needs the space to be measured already, as the loop above has done.
    font.letters['\t'].advance = 4 * font.letters[' '].advance;
}

void CutAll(float scale, std::vector<Stamp>* stamps) {
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library)) throw std::runtime_error("no letters can be drawn");
    // Ends the library on every way out, also when something throws, and closes the faces opened
    // from it. The fonts keep nothing of FreeType's.
    const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> owner(library, &FT_Done_FreeType);
    s_fonts.clear();
    for (const Source& source : Sources) {
        const std::string file = Fonts::FileOf(source.face);
        FT_Face face = nullptr; // the library's
        if (FT_New_Face(library, file.c_str(), 0, &face))
            throw std::runtime_error("the font " + file + " cannot be read");
        const auto units = [face](float part) { return static_cast<FT_Short>(std::lround(part * face->units_per_EM)); };
        // In the font's own units: with 1000 to the em, 0.75 and 0.25 become 750 and -250.
        face->ascender = units(source.above), face->descender = units(-source.below);
        for (const float size : source.sizes)
            Cut(face, s_fonts.emplace_back(Font{source.face, std::round(size * scale), {}}), source.letters, stamps);
    }
}

} // namespace

// Tries the names in their order. If none exists, the error names the last one tried.
std::string Fonts::FileOf(Face face) {
    std::string file;
    for (const char* name : std::ranges::find(Sources, face, &Source::face)->files)
        if (file = std::string("/usr/share/fonts/") + name; std::filesystem::exists(file)) return file;
    throw std::runtime_error("the font " + file + " is missing: install the packages of tools/packages.game");
}

// A window of scale 3 gets letters for scale 2. The stamps refer to letters in s_fonts, so the
// sheet must receive them before the fonts change again.
void Fonts::LoadForWindow(float pixelsPerUnit) {
    s_scale = std::min(pixelsPerUnit, LargestScale);
    std::vector<Stamp> stamps;
    CutAll(s_scale, &stamps);
    Sheet::Get().Load(std::move(stamps));
}

void Fonts::Forget() { s_fonts.clear(); }
float Fonts::GetScale() { return s_scale; }

// Sizes up to 3% too small are still taken: for 24 pixels of Text at scale 1 it passes 20 and
// stops at 26, and for 26.5 it also takes 26. Beyond the largest size it returns the largest.
const Font& Fonts::Find(Face face, float pixels) {
    if (s_fonts.empty()) CutAll(1, nullptr); // without a window texts still have their sizes
    const Font* best = nullptr;
    for (const Font& font : s_fonts) // the smallest that need not be enlarged
        if (font.face == face && (!best || best->size < pixels * 0.97f)) best = &font;
    return *best;
}

// Titles look up the capital, since their ranges leave out small letters. Each list of ranges
// holds the question mark, on which the fallback relies.
const Letter& Font::Find(std::uint16_t code) const {
    const auto it = letters.find(face == Face::Title ? static_cast<std::uint16_t>(UpperOf(code)) : code);
    return it != letters.end() ? it->second : letters.at('?');
}

} // namespace engine
