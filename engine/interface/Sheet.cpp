#include "Sheet.h"

#include "Pen.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreTextureManager.h>
#include <glm/common.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

constexpr int RoomWide = 2040, RoomHigh = 1400;
constexpr std::size_t FewIndices = 30; // too little to gain from
constexpr int MostPixels = 120'000;    // of one picture: of large ones the corners cost little
constexpr int PixelsAFrame = 80'000;   // so that no frame hesitates
constexpr int FramesARound = 600;

Ogre::TexturePtr FindTexture() {
    const auto texture = Ogre::TextureManager::getSingleton().getByName("ImGui/FontTex", Ogre::RGN_INTERNAL);
    if (!texture) throw std::runtime_error("the interface's overlay has no sheet for letters");
    return texture;
}

struct Premultiplied {
    float r = 0, g = 0, b = 0, a = 0;
};

// Fills triangles as graphics hardware does: pixels whose middle lies inside, shared edges once.
class Raster {
public:
    Raster(int wide, int high, Vec2 corner, const std::vector<std::uint8_t>& letters, Vec2 sheet)
        : m_pixels(static_cast<std::size_t>(wide * high)), m_wide(wide), m_high(high), m_corner(corner),
          m_letters(letters), m_sheet(sheet) {}

    void Fill(const ImDrawVert& a, const ImDrawVert& b, const ImDrawVert& c) {
        const Vec2 p[] = {PlaceOf(a), PlaceOf(b), PlaceOf(c)};
        const float area = Cross(p[1] - p[0], p[2] - p[0]);
        if (area == 0) return;
        if (area < 0) return Fill(a, c, b);
        const Vec2 low = glm::min(p[0], glm::min(p[1], p[2])), high = glm::max(p[0], glm::max(p[1], p[2]));
        const int left = std::max(0, static_cast<int>(low.x)), right = std::min(m_wide - 1, static_cast<int>(high.x));
        const int top = std::max(0, static_cast<int>(low.y)), bottom = std::min(m_high - 1, static_cast<int>(high.y));
        const ImDrawVert* corners[] = {&a, &b, &c};
        for (int y = top; y <= bottom; ++y)
            for (int x = left; x <= right; ++x) {
                const Vec2 at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
                const float parts[] = {Cross(p[2] - p[1], at - p[1]), Cross(p[0] - p[2], at - p[2]),
                                       Cross(p[1] - p[0], at - p[0])};
                if (Owns(parts[0], p[2] - p[1]) && Owns(parts[1], p[0] - p[2]) && Owns(parts[2], p[1] - p[0]))
                    Blend(m_pixels[static_cast<std::size_t>(y * m_wide + x)], corners, parts, area);
            }
    }

    // Clear spots take the colour of the whole, or stretched pictures would get dark rims.
    std::vector<std::uint32_t> Finish() const {
        Premultiplied sum;
        for (const Premultiplied& pixel : m_pixels)
            sum = {sum.r + pixel.r, sum.g + pixel.g, sum.b + pixel.b, sum.a + pixel.a};
        const float all = std::max(sum.a, 0.001f);
        const Colour clear{sum.r / all, sum.g / all, sum.b / all, 0};
        std::vector<std::uint32_t> packed;
        packed.reserve(m_pixels.size());
        for (const auto& [r, g, b, a] : m_pixels)
            packed.push_back(Pack(a > 0.002f ? Colour{r / a, g / a, b / a, a} : clear));
        return packed;
    }

private:
    static float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
    static bool Owns(float part, Vec2 edge) {
        return part > 0 || (part == 0 && (edge.y < 0 || (edge.y == 0 && edge.x > 0)));
    }
    Vec2 PlaceOf(const ImDrawVert& vertex) const { return Vec2(vertex.pos.x, vertex.pos.y) - m_corner; }

    void Blend(Premultiplied& pixel, const ImDrawVert* (&corners)[3], const float (&parts)[3], float area) const {
        float channels[4] = {}, u = 0, v = 0;
        for (int i = 0; i < 3; ++i) {
            const float part = parts[i] / area;
            for (int channel = 0; channel < 4; ++channel)
                channels[channel] += part * static_cast<float>(corners[i]->col >> channel * 8 & 255) / 255;
            u += part * corners[i]->uv.x;
            v += part * corners[i]->uv.y;
        }
        const float a = channels[3] * SampleLetters({u, v}), rest = 1 - a;
        pixel = {pixel.r * rest + channels[0] * a, pixel.g * rest + channels[1] * a, pixel.b * rest + channels[2] * a,
                 pixel.a * rest + a};
    }

    float SampleLetters(Vec2 uv) const {
        const Vec2 at = uv * m_sheet - Vec2(0.5f), low = glm::floor(at), part = at - low;
        const auto texel = [&](float x, float y) {
            const auto column = static_cast<std::size_t>(std::clamp(x, 0.0f, m_sheet.x - 1)),
                       row = static_cast<std::size_t>(std::clamp(y, 0.0f, m_sheet.y - 1));
            return static_cast<float>(m_letters[row * static_cast<std::size_t>(m_sheet.x) + column]) / 255;
        };
        const float top = std::lerp(texel(low.x, low.y), texel(low.x + 1, low.y), part.x);
        const float bottom = std::lerp(texel(low.x, low.y + 1), texel(low.x + 1, low.y + 1), part.x);
        return std::lerp(top, bottom, part.y);
    }

    std::vector<Premultiplied> m_pixels;
    int m_wide, m_high;
    Vec2 m_corner;
    const std::vector<std::uint8_t>& m_letters;
    Vec2 m_sheet;
};

} // namespace

Sheet& Sheet::Get() {
    static Sheet sheet;
    return sheet;
}

void Sheet::Reserve(ImFontAtlas& atlas) { m_rectangle = atlas.AddCustomRectRegular(RoomWide, RoomHigh); }

void Sheet::Upload(ImFontAtlas& atlas) {
    const ImTextureID id = atlas.TexID;
    unsigned char* pixels = nullptr;
    atlas.GetTexDataAsAlpha8(&pixels, &m_wide, &m_high);
    m_letters.assign(pixels, pixels + m_wide * m_high);
    const ImFontAtlasCustomRect& room = *atlas.GetCustomRectByIndex(m_rectangle);
    m_left = room.X, m_top = room.Y;
    m_x = m_y = m_rowHigh = 0;
    m_pictures.clear();
    ++m_round;

    atlas.GetTexDataAsRGBA32(&pixels, &m_wide, &m_high);
    const auto wide = static_cast<unsigned>(m_wide), high = static_cast<unsigned>(m_high);
    const Ogre::TexturePtr texture = FindTexture();
    texture->freeInternalResources();
    texture->setWidth(wide);
    texture->setHeight(high);
    texture->createInternalResources();
    texture->getBuffer()->blitFromMemory({wide, high, 1, Ogre::PF_BYTE_RGBA, pixels});
    atlas.ClearTexData();
    atlas.SetTexID(id);
}

void Sheet::BeginFrame() {
    m_pixelsLeft = PixelsAFrame;
    ++m_roundFrames;
}

bool Sheet::Has(const FlatMesh& mesh) const { return mesh.round == 0 || mesh.round == m_round; }

bool Sheet::FindRoom(int wide, int high, int& x, int& y) {
    if (m_x + wide > RoomWide) m_x = 0, m_y += std::exchange(m_rowHigh, 0);
    if (m_y + high > RoomHigh) {
        if (m_roundFrames < FramesARound) return false; // more is shown than fits: the rest stays triangles
        m_x = m_y = m_rowHigh = m_roundFrames = 0;      // what is still shown comes again
        m_pictures.clear();
        ++m_round;
        return false;
    }
    x = m_left + m_x, y = m_top + m_y;
    m_x += wide;
    m_rowHigh = std::max(m_rowHigh, high);
    return true;
}

void Sheet::Show(const Picture& picture, FlatMesh& mesh) const {
    mesh.vertices.clear();
    mesh.indices.clear();
    mesh.round = m_round;
    const auto& [low, high, uvLow, uvHigh] = picture;
    Pen(mesh).Quad({low, {high.x, low.y}, high, {low.x, high.y}}, uvLow, uvHigh, {}, {});
}

bool Sheet::Find(FlatMesh& mesh) const {
    const auto it = m_pictures.find({mesh.key, mesh.scale});
    if (it == m_pictures.end()) return false;
    Show(it->second, mesh);
    return true;
}

void Sheet::Keep(FlatMesh& mesh) {
    if (mesh.texture || mesh.round || mesh.indices.size() < FewIndices || m_letters.empty() || Find(mesh)) return;
    Vec2 low(1e9f), high(-1e9f);
    for (const ImDrawVert& vertex : mesh.vertices) {
        low = glm::min(low, Vec2(vertex.pos.x, vertex.pos.y));
        high = glm::max(high, Vec2(vertex.pos.x, vertex.pos.y));
    }
    low = glm::floor(low) - Vec2(1), high = glm::ceil(high) + Vec2(1); // a clear rim, for when it is stretched
    const int wide = static_cast<int>(high.x - low.x), tall = static_cast<int>(high.y - low.y);
    int x = 0, y = 0;
    if (wide > RoomWide || wide * tall > std::min(MostPixels, m_pixelsLeft) || !FindRoom(wide, tall, x, y)) return;
    m_pixelsLeft -= wide * tall;

    const Vec2 size(m_wide, m_high);
    Raster raster(wide, tall, low, m_letters, size);
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3)
        raster.Fill(mesh.vertices[mesh.indices[i]], mesh.vertices[mesh.indices[i + 1]],
                    mesh.vertices[mesh.indices[i + 2]]);
    std::vector<std::uint32_t> pixels = raster.Finish();
    const auto box = [](int left, int top, int right, int bottom) {
        return Ogre::Box(static_cast<unsigned>(left), static_cast<unsigned>(top), static_cast<unsigned>(right),
                         static_cast<unsigned>(bottom));
    };
    FindTexture()->getBuffer()->blitFromMemory({box(0, 0, wide, tall), Ogre::PF_BYTE_RGBA, pixels.data()},
                                               box(x, y, x + wide, y + tall));
    const Picture picture{low, high, Vec2(x, y) / size, Vec2(x + wide, y + tall) / size};
    m_pictures[{mesh.key, mesh.scale}] = picture;
    Show(picture, mesh);
}

} // namespace engine
