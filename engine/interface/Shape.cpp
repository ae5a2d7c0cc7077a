#include "Elements.h"

#include "Pen.h"
#include "engine/core/TemplateFile.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Shape)

namespace {

Look FindFace(const Shape& shape, bool isDisabled) {
    Look look = Theme::Get().FindLook(shape.m_look);
    if (isDisabled) {
        const Look& disabled = Theme::Get().FindLook("disabled");
        look.top = disabled.top.WithAlpha(look.top.a), look.bottom = disabled.bottom.WithAlpha(look.bottom.a);
        if (look.edge.a > 0) look.edge = disabled.edge;
    }
    for (Colour* colour : {&look.top, &look.bottom, &look.edge}) *colour = *colour * shape.m_colour;
    return look;
}

void DrawRing(const Look& look, float fill, Vec2 size, float scale, Pen& pen) {
    const float width = look.edgeWidth * scale, radius = std::min(size.x, size.y) / 2 - width / 2;
    if (fill <= 0 || radius <= 0) return;
    const bool isWhole = fill >= 1;
    const int steps = std::max(2, static_cast<int>(std::sqrt(radius) * 6 * std::min(fill, 1.0f)));
    std::vector<Vec2> points;
    for (int i = 0; i < steps + (isWhole ? 0 : 1); ++i) {
        const float angle = FullTurn * std::min(fill, 1.0f) * static_cast<float>(i) / static_cast<float>(steps);
        points.push_back(size * 0.5f + radius * Vec2(std::sin(angle), -std::cos(angle)));
    }
    pen.Line(points, width, isWhole, look.top);
}

void DrawShadow(RoundBox box, float lip, float scale, float alpha, Pen& pen) {
    constexpr float Shade = 0.34f; // its darkness next to the panel
    box.low.y += 5 * scale + lip;
    box.high.y += 5 * scale + lip;
    const Gradient dark{Hex(0x0A0620, Shade * alpha), Hex(0x0A0620, Shade * alpha)};
    const Pen::Level levels[] = {{7 * scale + lip, dark}, {-3 * scale, dark, 0.65f}, {-12 * scale, dark, 0}};
    box.detail = 0.6f;
    pen.Box(box, levels, false);
}

void DrawLight(const RoundBox& box, const Look& look, float edge, float scale, Pen& pen) {
    const float round = std::min(box.radius, (box.high.y - box.low.y) / 2), side = edge + round * 0.6f;
    const Colour white{1, 1, 1, look.light};
    if (look.isDisc) {
        std::vector<Vec2> arc;
        for (int i = 0; i <= 8; ++i) {
            const float angle = 3.6f + 2.2f * static_cast<float>(i) / 8;
            arc.push_back((box.low + box.high) * 0.5f +
                          (round - edge - 6 * scale) * Vec2(std::cos(angle), std::sin(angle)));
        }
        return pen.Line(arc, 3.5f * scale, false, white);
    }
    const float y = box.low.y + edge + 3.5f * scale, lean = ((box.low.y + box.high.y) / 2 - y) * box.slant;
    const float from = box.low.x + side + lean, to = box.high.x - side + lean,
                fade = std::min(30 * scale, (to - from) / 2);
    if (fade <= 0) return;
    const auto half = [&](float end, float inner) { // from its end, where it fades, to the middle
        const float middle = (from + to) / 2;
        const Vec2 upper[] = {{end, y - scale}, {inner, y - scale}, {middle, y - scale}};
        const Vec2 lower[] = {{end, y + 2 * scale}, {inner, y + 2 * scale}, {middle, y + 2 * scale}};
        const Gradient light{white, white.WithAlpha(0), inner, end, true};
        pen.Strip(upper, light, 1, lower, light, 0.15f);
    };
    half(from, from + fade);
    half(to, to - fade);
}

} // namespace

void Shape::Draw(const Manner& manner, FlatMesh& mesh) const {
    const Look look = FindFace(*this, manner.isDisabled);
    const float scale = manner.scale;
    const Vec2 size = glm::round(manner.size * scale);
    Pen pen(mesh);
    if (m_fillKind == FillKind::Ring) return DrawRing(look, m_fill, size, scale, pen);
    RoundBox box{Vec2(0), size, look.isDisc ? 1e6f : look.radius * scale, size.y > 0 ? look.slant * scale / size.y : 0};
    box.CutTo(m_fillKind, m_fill);
    const Vec2 low = box.low, high = box.high;
    if (high.x - low.x < 0.5f || high.y - low.y < 0.5f) return;
    if (look.top.a <= 0 && look.bottom.a <= 0 && look.edge.a <= 0 && look.light <= 0) return; // only a place to touch

    const float lip = std::round(look.lip * scale * manner.open);
    if (look.hasShadow) DrawShadow(box, lip, scale, std::max(look.top.a, look.bottom.a), pen);
    if (lip > 0) {
        RoundBox under = box;
        under.low += Vec2(-box.slant * lip, lip), under.high += Vec2(-box.slant * lip, lip);
        const Colour dark = Toned(look.bottom, -0.45f);
        const Pen::Level levels[] = {{-0.5f, {dark, dark}, 0}, {0.5f, {dark, dark}}};
        pen.Box(under, levels);
    }
    const float edge = look.edge.a > 0 ? look.edgeWidth * scale : 0;
    const Gradient rim{look.edge, look.edge};
    if (look.isVeil) {
        const Pen::Level fade[] = {{0, rim}, {edge, rim, 0}};
        return pen.Box(box, fade, false);
    }
    const Gradient face = look.isSideways ? Gradient{look.top, look.bottom, low.x, high.x, true}
                                          : Gradient{look.top, look.bottom, low.y, high.y};
    std::vector<Pen::Level> levels{{0, face}}; // sharp edges on whole pixels: grounds and fades
    if (edge > 0) levels = {{-0.5f, rim, 0}, {0.5f, rim}, {std::max(edge - 0.5f, 0.5f), rim}, {edge + 0.5f, face}};
    else if (look.radius > 0 || look.isDisc || look.slant != 0) levels = {{-0.5f, face, 0}, {0.5f, face}};
    pen.Box(box, levels);
    if (look.light > 0) DrawLight(box, look, edge, scale, pen);
}

} // namespace engine
