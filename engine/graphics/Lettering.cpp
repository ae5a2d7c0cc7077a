#include "Lettering.h"

#include "engine/core/Maths.h"
#include "engine/interface/Fonts.h"
#include "engine/storage/Files.h"

#include <stb/stb_truetype.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

struct Lettering::Font {
    std::string bytes;
    stbtt_fontinfo info{};

    float Advance(char letter, float scale) const {
        int width = 0, bearing = 0;
        stbtt_GetCodepointHMetrics(&info, letter, &width, &bearing);
        return static_cast<float>(width) * scale;
    }
};

Lettering::Lettering(Face face) : m_font(std::make_unique<Font>()) {
    const std::string file = Fonts::FileOf(face);
    m_font->bytes = ReadFile(file);
    if (!stbtt_InitFont(&m_font->info, reinterpret_cast<const unsigned char*>(m_font->bytes.data()), 0))
        throw std::runtime_error("the font " + file + " cannot be read");
}

Lettering::~Lettering() = default;

namespace {

void Blend(std::uint32_t& pixel, const Colour& ink, float part) {
    const float parts[] = {ink.r, ink.g, ink.b};
    for (int i = 0; i < 3; ++i) {
        const int shift = i * 8;
        const float value = Lerp(static_cast<float>(pixel >> shift & 255), parts[i] * 255, part);
        pixel = (pixel & ~(255u << shift)) | static_cast<std::uint32_t>(std::lround(value)) << shift;
    }
}

std::uint32_t& PixelAt(Picture& picture, int x, int y) {
    return picture
        .pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(picture.width) + static_cast<std::size_t>(x)];
}

} // namespace

void PaintBox(Picture& picture, int left, int top, int width, int height, const Colour& colour) {
    for (int y = top; y < top + height; ++y)
        std::fill_n(&PixelAt(picture, left, y), static_cast<std::size_t>(width), Pack(colour));
}

void Lettering::Write(Picture& picture, const std::string& words, int left, int top, int width, int height,
                      const Colour& ink) const {
    const float scale = stbtt_ScaleForPixelHeight(&m_font->info, static_cast<float>(height));
    float wanted = 0;
    for (const char letter : words) wanted += m_font->Advance(letter, scale);
    const float squeeze = std::min(1.0f, static_cast<float>(width) / std::max(wanted, 1.0f));
    float pen = static_cast<float>(left) + (static_cast<float>(width) - wanted * squeeze) / 2;
    const int line = top + static_cast<int>(static_cast<float>(height) * 0.79f);
    for (const char letter : words) {
        int across = 0, down = 0, x0 = 0, y0 = 0;
        const std::unique_ptr<unsigned char, void (*)(unsigned char*)> glyph(
            stbtt_GetCodepointBitmap(&m_font->info, scale * squeeze, scale, letter, &across, &down, &x0, &y0),
            [](unsigned char* bitmap) { stbtt_FreeBitmap(bitmap, nullptr); });
        for (int i = 0; glyph && i < across * down; ++i) {
            const int x = static_cast<int>(pen) + x0 + i % across, y = line + y0 + i / across;
            if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) continue;
            Blend(PixelAt(picture, x, y), ink, static_cast<float>(glyph.get()[i]) / 255);
        }
        pen += m_font->Advance(letter, scale) * squeeze;
    }
}

} // namespace engine
