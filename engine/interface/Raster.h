#pragma once
// Draws triangles into memory just as graphics hardware does: pixels whose middle lies inside, and those on a shared
// edge once, so that nothing is left open or blended twice.
#include "engine/core/Maths.h"

#include <imgui.h>

#include <cstdint>
#include <vector>

namespace engine {

class Raster {
public:
    // `corner` is the upper left of what it holds; texture coordinates lead to the letters' sheet.
    Raster(int wide, int high, Vec2 corner, const std::vector<std::uint8_t>& letters, Vec2 sheet);
    void Fill(const ImDrawVert& a, const ImDrawVert& b, const ImDrawVert& c);
    std::vector<std::uint32_t> Finish() const; // 0xAABBGGRR

private:
    struct Pixel { // colours already multiplied by the opacity
        float r = 0, g = 0, b = 0, a = 0;
    };
    void Blend(Pixel& pixel, const ImDrawVert* (&corners)[3], const float (&parts)[3]) const;
    float SampleLetters(Vec2 uv) const;

    std::vector<Pixel> m_pixels;
    int m_wide, m_high;
    Vec2 m_corner;
    const std::vector<std::uint8_t>& m_letters;
    Vec2 m_sheet;
};

} // namespace engine
