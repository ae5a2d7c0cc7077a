#include "Typesetting.h"

#include "Sheet.h"

#include <imgui.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <stdexcept>

namespace engine {

namespace {

// One face at one size.
struct Cut {
    Face face;
    float size;
    ImFont* font;
    std::map<std::uint16_t, RimmedLetter> rims;
};
std::vector<Cut> s_cuts;
float s_scale = 1;

// English, Spanish, French and German, with dashes, quotes, dots, euro and trade mark. Titles are all capitals.
constexpr ImWchar Capitals[] = {0x20,   0x60,   0x7B,   0xDF,   0x152,  0x152,  0x178, 0x178,
                                0x2013, 0x2026, 0x20AC, 0x20AC, 0x2122, 0x2122, 0};
constexpr ImWchar Letters[] = {0x20,   0xFF,   0x152,  0x153,  0x178,  0x178, 0x2013,
                               0x2026, 0x20AC, 0x20AC, 0x2122, 0x2122, 0};
// Players' names and messages come from everywhere.
constexpr ImWchar ManyLetters[] = {0x20, 0x17F, 0x2013, 0x2026, 0x20AC, 0x20AC, 0x2122, 0x2122, 0};

struct Source {
    Face face;
    const char* file;
    const ImWchar* letters;
    std::vector<float> sizes; // units
};
const Source Sources[] = {
    {Face::Title, "opentype/bebas-neue/BebasNeue-Bold.otf", Capitals, {32, 44, 64, 96, 140}},
    {Face::Heavy, "opentype/league-spartan/LeagueSpartan-Black.otf", Letters, {26, 44}},
    {Face::Text, "truetype/lato/Lato-Bold.ttf", ManyLetters, {20, 26, 36}},
    {BoldText, "truetype/lato/Lato-Black.ttf", Letters, {26, 36}},
};

} // namespace

std::string Fonts::FileOf(Face face) {
    for (const Source& source : Sources) {
        const std::string file = std::string("/usr/share/fonts/") + source.file;
        if (source.face != face) continue;
        if (std::filesystem::exists(file)) return file;
        throw std::runtime_error("the font " + file + " is missing: install the packages of tools/packages.game");
    }
    throw std::logic_error("a face without a font");
}

namespace {

void Load(ImFontAtlas& atlas, float scale, bool hasOneCut) {
    s_cuts.clear();
    for (const Source& source : Sources) {
        const std::string file = Fonts::FileOf(source.face);
        for (const float size : source.sizes) {
            ImFontConfig config;
            config.OversampleH = 1;
            config.GlyphRanges = source.letters;
            const float pixels = std::round(size * scale);
            s_cuts.push_back({source.face, pixels, atlas.AddFontFromFileTTF(file.c_str(), pixels, &config), {}});
            if (hasOneCut) break;
        }
    }
    atlas.Build();
}

void ShowCapitals(ImFont& font) {
    for (ImWchar code = 'a'; code <= 'z'; ++code) font.AddRemapChar(code, code - 0x20);
    for (ImWchar code = 0xE0; code <= 0xFE; ++code)
        if (code != 0xF7) font.AddRemapChar(code, code - 0x20);
    font.AddRemapChar(0x153, 0x152);
    font.AddRemapChar(0xFF, 0x178);
}

// Spreads each spot of a letter to a disc.
void Thicken(const unsigned char* sheet, int stride, ImVec2 from, int wide, int high, unsigned char* to, float radius,
             int margin) {
    for (int down = -margin; down <= margin; ++down)
        for (int right = -margin; right <= margin; ++right) {
            const float distance = std::hypot(static_cast<float>(right), static_cast<float>(down));
            const int weight = static_cast<int>(std::clamp(radius + 0.5f - distance, 0.0f, 1.0f) * 256);
            if (weight == 0) continue;
            for (int y = 0; y < high; ++y) {
                const unsigned char* source =
                    sheet + (static_cast<int>(from.y) + y) * stride + static_cast<int>(from.x);
                unsigned char* target = to + (y + margin + down) * stride + margin + right;
                for (int x = 0; x < wide; ++x) {
                    const auto value = static_cast<unsigned char>(source[x] * weight >> 8);
                    target[x] = std::max(target[x], value);
                }
            }
        }
}

constexpr int Gap = 1; // clear pixels round each rimmed letter: stretched, it would show its neighbours

// Draws every letter once more with its rim: one picture instead of eight copies around the letter.
void AddRims(ImFontAtlas& atlas) {
    struct Order {
        Cut* cut;
        std::uint16_t code;
        int rectangle;
    };
    Sheet::Get().Reserve(atlas);
    std::vector<Order> orders;
    const auto marginOf = [](const Cut& cut) { return static_cast<int>(std::ceil(cut.size * RimPart + 0.5f)); };
    for (Cut& cut : s_cuts)
        for (const ImFontGlyph& glyph : cut.font->Glyphs) {
            if (!glyph.Visible) continue;
            const int margin = 2 * marginOf(cut);
            const int wide = static_cast<int>(std::lround(glyph.X1 - glyph.X0)),
                      high = static_cast<int>(std::lround(glyph.Y1 - glyph.Y0));
            orders.push_back({&cut, static_cast<std::uint16_t>(glyph.Codepoint),
                              atlas.AddCustomRectRegular(wide + margin + 2 * Gap, high + margin + 2 * Gap)});
        }
    atlas.Build(); // again, now with room for them
    const Vec2 sheet{atlas.TexWidth, atlas.TexHeight};
    for (const Order& order : orders) {
        const ImFontGlyph& glyph = *order.cut->font->FindGlyph(order.code);
        const ImFontAtlasCustomRect& room = *atlas.GetCustomRectByIndex(order.rectangle);
        const int left = room.X + Gap, top = room.Y + Gap, wide = room.Width - 2 * Gap, high = room.Height - 2 * Gap;
        const int margin = marginOf(*order.cut);
        Thicken(atlas.TexPixelsAlpha8, atlas.TexWidth, {std::round(glyph.U0 * sheet.x), std::round(glyph.V0 * sheet.y)},
                wide - 2 * margin, high - 2 * margin, atlas.TexPixelsAlpha8 + top * atlas.TexWidth + left,
                order.cut->size * RimPart, margin);
        const Vec2 edge(margin);
        order.cut->rims[order.code] = {Vec2(glyph.X0, glyph.Y0) - edge, Vec2(glyph.X1, glyph.Y1) + edge,
                                       Vec2(left, top) / sheet, Vec2(left + wide, top + high) / sheet};
    }
}

} // namespace

void Fonts::LoadForWindow(float pixelsPerUnit) {
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    s_scale = pixelsPerUnit;
    atlas.Clear();
    atlas.TexDesiredWidth = 2048;
    atlas.Flags |= ImFontAtlasFlags_NoPowerOfTwoHeight;
    Load(atlas, pixelsPerUnit, false);
    AddRims(atlas);
    for (Cut& cut : s_cuts)
        if (cut.face == Face::Title) ShowCapitals(*cut.font);
}

void Fonts::Forget() { s_cuts.clear(); }
float Fonts::GetScale() { return s_scale; }

const ImFont& Fonts::Find(Face face, float pixels) {
    static ImFontAtlas measuring; // without a window texts still have their sizes
    if (s_cuts.empty()) {
        measuring.Clear();
        Load(measuring, 1, true);
        ShowCapitals(*s_cuts[0].font);
    }
    const Cut* best = nullptr;
    for (const Cut& cut : s_cuts) // the smallest that need not be enlarged
        if (cut.face == face && (!best || best->size < pixels * 0.97f)) best = &cut;
    return *best->font;
}

const RimmedLetter* Fonts::FindRim(const ImFont& font, std::uint16_t code) {
    for (const Cut& cut : s_cuts)
        if (cut.font == &font)
            if (const auto it = cut.rims.find(code); it != cut.rims.end()) return &it->second;
    return nullptr;
}

} // namespace engine
