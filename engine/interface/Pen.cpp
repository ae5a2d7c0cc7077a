#include "Pen.h"

#include "Elements.h"
#include "Sheet.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

Vec2 OutwardOf(Vec2 way) {
    const float length = glm::length(way);
    return length > 0 ? Vec2(way.y, -way.x) / length : Vec2(0);
}

// The corner's outward direction, longer where the corner is sharp, so that both sides move by one.
Vec2 Miter(Vec2 before, Vec2 after) {
    const Vec2 middle = (before + after) * 0.5f;
    return middle / std::max(glm::dot(middle, middle), 0.25f);
}

} // namespace

Colour Toned(const Colour& colour, float tone) {
    return Lerp(colour, tone < 0 ? Hex(0x151030, colour.a) : Colour{1, 1, 1, colour.a}, std::abs(tone));
}

void RoundBox::CutTo(FillKind kind, float fill) {
    const Vec2 full = (high - low) * Clamp01(fill);
    if (kind == FillKind::Right) high.x = low.x + full.x;
    if (kind == FillKind::Left) low.x = high.x - full.x;
    if (kind == FillKind::Up) low.y = high.y - full.y;
    if (kind == FillKind::Down) high.y = low.y + full.y;
}

std::vector<Vec2> RoundBox::Outline(float inset) const {
    const Vec2 size = high - low;
    const float most = std::min(size.x, size.y) / 2, round = std::min(radius, most);
    const int steps = std::clamp(static_cast<int>(std::sqrt(round) * 1.3f * detail) + 1, 1, 14);
    inset = std::min(inset, most);
    const float r = std::max(round - inset, 0.0f);
    const Vec2 from = low + Vec2(inset + r), to = high - Vec2(inset + r);
    const float centre = (low.y + high.y) / 2;
    std::vector<Vec2> points;
    const Vec2 corners[] = {{to.x, from.y}, to, {from.x, to.y}, from};
    for (int corner = 0; corner < 4; ++corner)
        for (int i = 0; i <= steps; ++i) {
            const float angle =
                (static_cast<float>(corner) + static_cast<float>(i) / static_cast<float>(steps)) * 1.5707963f;
            const Vec2 point = corners[corner] + r * Vec2(std::sin(angle), -std::cos(angle));
            points.push_back({point.x + (centre - point.y) * slant, point.y});
        }
    return points;
}

Pen::Pen(FlatMesh& mesh) : m_mesh(mesh), m_white(Sheet::Get().GetWhite()) {}

std::size_t Pen::Add(Vec2 point, Vec2 uv, std::uint32_t colour) {
    m_mesh.vertices.push_back({{point.x, point.y}, {uv.x, uv.y}, colour});
    return m_mesh.vertices.size() - 1;
}

void Pen::Triangle(std::size_t a, std::size_t b, std::size_t c) {
    for (const std::size_t i : {a, b, c}) m_mesh.indices.push_back(static_cast<ImDrawIdx>(i));
}

void Pen::Polygon(std::span<const Vec2> points, const Colour& colour, bool isSoft) {
    const std::size_t count = points.size(), first = m_mesh.vertices.size();
    if (count < 3) return;
    if (!isSoft) {
        for (const Vec2 point : points) Add(point, colour);
        for (std::size_t i = 2; i < count; ++i) Triangle(first, first + i - 1, first + i);
        return;
    }
    float area = 0;
    for (std::size_t i = 0; i < count; ++i) area += Cross(points[i], points[(i + 1) % count]);
    const float side = area < 0 ? -0.5f : 0.5f; // half a pixel outward
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 point = points[i], before = points[(i + count - 1) % count], after = points[(i + 1) % count];
        const Vec2 out = Miter(OutwardOf(point - before), OutwardOf(after - point)) * side;
        Add(point - out, colour);
        Add(point + out, colour.WithAlpha(0));
    }
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t a = first + i * 2, b = first + (i + 1) % count * 2;
        if (i > 1) Triangle(first, a - 2, a);
        Triangle(a, a + 1, b + 1);
        Triangle(a, b + 1, b);
    }
}

void Pen::Line(std::span<const Vec2> points, float width, bool isClosed, const Colour& colour) {
    const std::size_t count = points.size(), first = m_mesh.vertices.size();
    if (count < 2) return;
    for (std::size_t i = 0; i < count; ++i) {
        const bool hasBefore = isClosed || i > 0, hasAfter = isClosed || i + 1 < count;
        Vec2 before = OutwardOf(points[i] - points[(i + count - 1) % count]),
             after = OutwardOf(points[(i + 1) % count] - points[i]);
        if (!hasBefore) before = after;
        if (!hasAfter) after = before;
        const Vec2 out = Miter(before, after);
        const float half = std::max(width / 2 - 0.5f, 0.0f);
        Add(points[i] + out * (half + 1), colour.WithAlpha(0));
        Add(points[i] + out * half, colour);
        Add(points[i] - out * half, colour);
        Add(points[i] - out * (half + 1), colour.WithAlpha(0));
    }
    for (std::size_t i = 0; i + (isClosed ? 0 : 1) < count; ++i)
        for (std::size_t k = 0; k < 3; ++k) {
            const std::size_t a = first + i * 4 + k, b = first + (i + 1) % count * 4 + k;
            Triangle(a, b, b + 1);
            Triangle(a, b + 1, a + 1);
        }
}

void Pen::Icon(const IconShape& icon, Vec2 centre, float radius, float degrees, const Colour& colour, float shade) {
    const float c = std::cos(glm::radians(degrees)) * radius, s = std::sin(glm::radians(degrees)) * radius;
    std::vector<Vec2> points;
    for (const auto& piece : icon) {
        points.clear();
        for (const Vec2 point : piece.points)
            points.push_back(centre + Vec2(0, shade) + Vec2(point.x * c - point.y * s, point.x * s + point.y * c));
        if (shade > 0 && piece.overlap > 0) // a shade is see-through: twice would be darker
            for (const int end : {2, 3}) points[end] = glm::mix(points[end], points[3 - end], piece.overlap);
        const bool isOwn = piece.paint.a > 0 && shade == 0;
        Polygon(points, Toned(isOwn ? piece.paint.WithAlpha(colour.a) : colour, piece.tone), shade == 0);
    }
}

void Pen::Strip(std::span<const Vec2> a, const Gradient& colourA, float alphaA, std::span<const Vec2> b,
                const Gradient& colourB, float alphaB) {
    const std::size_t first = m_mesh.vertices.size(), count = a.size();
    const auto add = [&](Vec2 point, const Gradient& gradient, float alpha) {
        const Colour colour = gradient.At(point);
        Add(point, colour.WithAlpha(colour.a * alpha));
    };
    for (std::size_t i = 0; i < count; ++i) add(a[i], colourA, alphaA), add(b[i], colourB, alphaB);
    for (std::size_t i = 0; i + 1 < count; ++i) {
        const std::size_t at = first + i * 2;
        Triangle(at, at + 2, at + 3);
        Triangle(at, at + 3, at + 1);
    }
}

void Pen::Box(const RoundBox& box, std::span<const Level> levels, bool isFilled) {
    std::vector<Vec2> outer;
    for (const Level& level : levels) {
        std::vector<Vec2> inner = box.Outline(level.inset);
        inner.push_back(inner.front());
        if (!outer.empty()) {
            const Level& before = *(&level - 1);
            Strip(outer, before.colour, before.alpha, inner, level.colour, level.alpha);
        }
        outer = std::move(inner);
    }
    if (!isFilled) return;
    outer.pop_back();
    const std::size_t first = m_mesh.vertices.size(), count = outer.size();
    for (const Vec2 point : outer) {
        const Colour colour = levels.back().colour.At(point);
        Add(point, colour.WithAlpha(colour.a * levels.back().alpha));
    }
    for (std::size_t i = 0; i + 1 < count / 2; ++i) { // level bands from the top down
        const std::size_t right = first + i, left = first + count - 1 - i;
        Triangle(left, right, right + 1);
        Triangle(left, right + 1, left - 1);
    }
}

void Pen::Quad(const Vec2 (&corners)[4], Vec2 uvLow, Vec2 uvHigh, const Colour& top, const Colour& bottom) {
    const std::size_t first = Add(corners[0], uvLow, Pack(top));
    Add(corners[1], {uvHigh.x, uvLow.y}, Pack(top));
    Add(corners[2], uvHigh, Pack(bottom));
    Add(corners[3], {uvLow.x, uvHigh.y}, Pack(bottom));
    Triangle(first, first + 1, first + 2);
    Triangle(first, first + 2, first + 3);
}

} // namespace engine
