/*
 * Draws a picture into a mesh in pixels, in one of three ways: sliced with a border, as a pie for
 * a ring that is partly filled, or as a box with round corners that may be cut. Sliced pictures
 * set their texture coordinates quad by quad; the other two draw the outline first and then derive
 * the coordinates from where each vertex lies.
 */
#include "Elements.h"

#include "Pen.h"
#include "engine/core/TemplateFile.h"
#include "engine/graphics/Stage.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Image)

namespace {

// Clockwise from the top, as a countdown.
std::vector<Vec2> PieOf(const RoundBox& box, float fill) {
    const Vec2 middle = (box.low + box.high) * 0.5f, half = (box.high - box.low) * 0.5f;
    // The angle of the upper right corner; the others mirror it. For a square they are 45, 135,
    // 225 and 315 degrees, and a fill of 0.5 keeps the first two and ends at 180.
    const float corner = std::atan2(half.x, half.y), end = Clamp01(fill) * FullTurn;
    std::vector<Vec2> points{middle};
    for (const float angle : {0.0f, corner, HalfTurn - corner, HalfTurn + corner, FullTurn - corner, end}) {
        const Vec2 way{std::sin(angle), -std::cos(angle)};
        // How far the ray goes before it meets the nearer side. The tiny minimum avoids a division
        // by zero where it runs along an axis.
        const float reach =
            std::min(half.x / std::max(std::abs(way.x), 1e-5f), half.y / std::max(std::abs(way.y), 1e-5f));
        if (angle <= end) points.push_back(middle + way * reach);
    }
    return points;
}

// Corners keep their size, sides stretch one way, the middle both.
void DrawSliced(const Image& image, Vec2 size, float scale, Vec2 pixels, Pen& pen) {
    // The border is in pixels of the picture. On the screen it takes at most half the size, so
    // opposite corners meet but don't cross: 20 at scale 2 is 40, but 30 in a box 60 high.
    const Vec2 uvBorder = Vec2(image.m_border) / pixels, border = glm::min(Vec2(image.m_border * scale), size * 0.5f);
    const Vec2 at[] = {{0, 0}, border, size - border, size}, uv[] = {{0, 0}, uvBorder, Vec2(1) - uvBorder, {1, 1}};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            pen.Quad({{at[x].x, at[y].y}, {at[x + 1].x, at[y].y}, {at[x + 1].x, at[y + 1].y}, {at[x].x, at[y + 1].y}},
                     {uv[x].x, uv[y].y}, {uv[x + 1].x, uv[y + 1].y}, image.m_colour, image.m_colour);
}

} // namespace

void Image::Draw(const Manner& manner, FlatMesh& mesh) const {
    mesh.picture = m_picture;
    if (!m_picture || !Stage::Current()) return;
    mesh.texture = Stage::Current()->TextureOf(*m_picture, m_isGrey || manner.isDisabled);
    if (!mesh.texture) {
        mesh.key = 0; // not uploaded yet: tries again
        return;
    }
    Pen pen(mesh);
    // At least 1, since the sizes are divided by below.
    const Vec2 pixels(std::max(m_picture->width, 1), std::max(m_picture->height, 1)), room = manner.size * manner.scale;
    // Returns before the fill, the round corners, the offset and the kept shape come into play.
    if (m_border > 0) return DrawSliced(*this, room, manner.scale, pixels, pen);
    // The smaller ratio fits the whole picture in: 200 x 100 in a room of 300 x 300 becomes 300 x
    // 150, starting 75 down.
    const Vec2 size = m_keepsShape ? pixels * std::min(room.x / pixels.x, room.y / pixels.y) : room;
    const Vec2 low = (room - size) * 0.5f, high = low + size;
    RoundBox box{low, high, m_corner * manner.scale};
    if (m_fillKind == FillKind::Ring && m_fill < 1) {
        pen.Polygon(PieOf(box, m_fill), m_colour, false);
    } else {
        // Cuts the box but not low and high, from which the coordinates come: a partly filled
        // image shows a part of the picture, not all of it squeezed.
        box.CutTo(m_fillKind, m_fill);
        std::vector<Vec2> inner = box.Outline(box.radius > 0 ? 0.5f : 0), outer = box.Outline(-0.5f);
        pen.Polygon(inner, m_colour, false);
        if (box.radius > 0) { // a soft edge
            // Repeats the first point, so that the strip closes round the outline.
            inner.push_back(inner.front()), outer.push_back(outer.front());
            pen.Strip(inner, {m_colour, m_colour}, 1, outer, {m_colour, m_colour}, 0);
        }
    }
    // Stays half a pixel from the edges: textures repeat, and the lower edge would show as a line at the top.
    const Vec2 edge = 0.5f / pixels;
    // Goes over the whole mesh, not just what was drawn here. For a picture 100 wide the clamp
    // keeps 0.005 to 0.995; the offset is added after it.
    for (ImDrawVert& vertex : mesh.vertices) {
        const Vec2 part = (Vec2(vertex.pos.x, vertex.pos.y) - low) / (high - low);
        const Vec2 uv = m_offset + glm::clamp(part, edge, 1.0f - edge);
        vertex.uv = {uv.x, uv.y};
    }
}

} // namespace engine
