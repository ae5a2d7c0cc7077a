#include "Typesetting.h"

#include <imgui.h>

#include <filesystem>
#include <stdexcept>

namespace engine {

namespace {

struct Cut {
    Face face;
    float size;
    const ImFont* font;
};
std::vector<Cut> s_cuts;

struct Source {
    Face face;
    const char* file;
    std::vector<float> sizes; // units
};
const Source Sources[] = {
    {Face::Title, "opentype/bebas-neue/BebasNeue-Bold.otf", {34, 56, 84, 128}},
    {Face::Heavy, "opentype/league-spartan/LeagueSpartan-Black.otf", {26, 48}},
    {Face::Text, "truetype/lato/Lato-Black.ttf", {20, 28, 40}},
};

// Western and central European letters, dashes, quotes, dots, euro, trade mark.
constexpr ImWchar Letters[] = {0x20, 0x17F, 0x2013, 0x2026, 0x20AC, 0x20AC, 0x2122, 0x2122, 0};

void Load(ImFontAtlas& atlas, float scale, bool hasOneCut) {
    s_cuts.clear();
    for (const Source& source : Sources) {
        const std::string file = std::string("/usr/share/fonts/") + source.file;
        if (!std::filesystem::exists(file))
            throw std::runtime_error("the font " + file + " is missing: install the packages of tools/packages.game");
        for (const float size : source.sizes) {
            ImFontConfig config;
            config.OversampleH = 1; // the letters keep to whole pixels
            config.GlyphRanges = Letters;
            const float pixels = std::round(size * scale);
            s_cuts.push_back({source.face, pixels, atlas.AddFontFromFileTTF(file.c_str(), pixels, &config)});
            if (hasOneCut) break;
        }
    }
    atlas.Build();
}

} // namespace

void Fonts::LoadForWindow(float pixelsPerUnit) {
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.TexDesiredWidth = 2048;
    Load(atlas, pixelsPerUnit, false);
}

const ImFont& Fonts::Find(Face face, float pixels) {
    static ImFontAtlas measuring; // without a window texts still have their sizes
    if (s_cuts.empty()) Load(measuring, 1, true);
    const Cut* best = nullptr;
    for (const Cut& cut : s_cuts) // the smallest that need not grow
        if (cut.face == face && (!best || best->size < pixels * 0.97f)) best = &cut;
    return *best->font;
}

} // namespace engine
