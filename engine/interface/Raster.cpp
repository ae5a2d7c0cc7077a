#include "Raster.h"

#include "Pen.h"

#include <glm/common.hpp>
#include <glm/ext/vector_double2.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

using Place = glm::dvec2;

double Cross(Place a, Place b) { return a.x * b.y - a.y * b.x; }

// Of two triangles on an edge only one owns what lies right on it.
bool Owns(double part, Place edge) { return part > 0 || (part == 0 && (edge.y < 0 || (edge.y == 0 && edge.x > 0))); }

// On a grid fine enough to be unseen and coarse enough that all products are exact.
Place Snap(Vec2 point) { return glm::floor(Place(point) * 256.0 + 0.5) / 256.0; }

} // namespace

Raster::Raster(int wide, int high, Vec2 corner, const std::vector<std::uint8_t>& letters, Vec2 sheet)
    : m_pixels(static_cast<std::size_t>(wide * high)), m_wide(wide), m_high(high), m_corner(corner), m_letters(letters),
      m_sheet(sheet) {}

void Raster::Fill(const ImDrawVert& a, const ImDrawVert& b, const ImDrawVert& c) {
    const ImDrawVert* corners[] = {&a, &b, &c};
    Place p[3];
    for (int i = 0; i < 3; ++i) p[i] = Snap(Vec2(corners[i]->pos.x, corners[i]->pos.y) - m_corner);
    const double area = Cross(p[1] - p[0], p[2] - p[0]);
    if (area == 0) return;
    if (area < 0) return Fill(a, c, b);
    const Place low = glm::min(p[0], glm::min(p[1], p[2])), high = glm::max(p[0], glm::max(p[1], p[2]));
    const int left = std::max(0, static_cast<int>(low.x)), right = std::min(m_wide - 1, static_cast<int>(high.x));
    const int top = std::max(0, static_cast<int>(low.y)), bottom = std::min(m_high - 1, static_cast<int>(high.y));
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) {
            const Place at(x + 0.5, y + 0.5);
            float parts[3];
            bool isInside = true;
            for (int i = 0; i < 3 && isInside; ++i) { // against the edge across from each corner
                const Place from = p[(i + 1) % 3], edge = p[(i + 2) % 3] - from;
                const double part = Cross(edge, at - from);
                isInside = Owns(part, edge);
                parts[i] = static_cast<float>(part / area);
            }
            if (isInside) Blend(m_pixels[static_cast<std::size_t>(y * m_wide + x)], corners, parts);
        }
}

void Raster::Blend(Pixel& pixel, const ImDrawVert* (&corners)[3], const float (&parts)[3]) const {
    float channels[4] = {};
    Vec2 uv{0};
    for (int i = 0; i < 3; ++i) {
        for (int channel = 0; channel < 4; ++channel)
            channels[channel] += parts[i] * static_cast<float>(corners[i]->col >> channel * 8 & 255) / 255;
        uv += parts[i] * Vec2(corners[i]->uv.x, corners[i]->uv.y);
    }
    const float a = channels[3] * SampleLetters(uv), rest = 1 - a;
    pixel = {pixel.r * rest + channels[0] * a, pixel.g * rest + channels[1] * a, pixel.b * rest + channels[2] * a,
             pixel.a * rest + a};
}

float Raster::SampleLetters(Vec2 uv) const {
    const Vec2 at = uv * m_sheet - Vec2(0.5f), low = glm::floor(at), part = at - low;
    const auto texel = [&](float x, float y) {
        const auto column = static_cast<std::size_t>(std::clamp(x, 0.0f, m_sheet.x - 1));
        const auto row = static_cast<std::size_t>(std::clamp(y, 0.0f, m_sheet.y - 1));
        return static_cast<float>(m_letters[row * static_cast<std::size_t>(m_sheet.x) + column]) / 255;
    };
    const float top = std::lerp(texel(low.x, low.y), texel(low.x + 1, low.y), part.x);
    const float bottom = std::lerp(texel(low.x, low.y + 1), texel(low.x + 1, low.y + 1), part.x);
    return std::lerp(top, bottom, part.y);
}

// Transparent pixels take the mean colour, or stretched pictures would get dark rims.
std::vector<std::uint32_t> Raster::Finish() const {
    Pixel sum;
    for (const Pixel& pixel : m_pixels) sum = {sum.r + pixel.r, sum.g + pixel.g, sum.b + pixel.b, sum.a + pixel.a};
    const float all = std::max(sum.a, 0.001f);
    const Colour clear{sum.r / all, sum.g / all, sum.b / all, 0};
    std::vector<std::uint32_t> packed;
    packed.reserve(m_pixels.size());
    for (const auto& [r, g, b, a] : m_pixels)
        packed.push_back(Pack(a > 0.002f ? Colour{r / a, g / a, b / a, a} : clear));
    return packed;
}

} // namespace engine
