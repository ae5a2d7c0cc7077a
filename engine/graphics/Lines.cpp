// Renderers made of flat quads: lines, trails and sprites.
#include "Drawing.h"
#include "engine/core/World.h"

#include <glm/geometric.hpp>

#include <deque>

namespace engine {

namespace {

// Across a band at one of its points, square to the line of sight.
Vec3 Across(Vec3 before, Vec3 after, Vec3 at, const View& view) {
    return Normalise(glm::cross(after - before, view.eye - at));
}

// A glow through which the camera passes would fill the whole picture.
float FadeByEye(Vec3 at, const View& view) {
    constexpr float Gone = 1.5f, Whole = 3.5f; // metres
    return Clamp01((glm::distance(at, view.eye) - Gone) / (Whole - Gone));
}

class DrawnLine final : public DrawnQuads {
    void Build(Renderer& renderer, const View& view) override {
        const auto& line = static_cast<const LineRenderer&>(renderer);
        const std::size_t count = line.m_points.size();
        if (count < 2) return;
        const auto at = [&](std::size_t i) {
            return line.m_points[line.m_isLoop ? (i + count) % count : std::min(i, count - 1)];
        };
        const auto side = [&](std::size_t i) {
            const Vec3 before = i ? at(i - 1) : at(line.m_isLoop ? count - 1 : 0);
            return Across(before, at(i + 1), at(i), view) * (line.m_width / 2);
        };
        for (std::size_t i = 0; i + 1 < count + (line.m_isLoop ? 1 : 0); ++i) {
            const Vec3 from = at(i), to = at(i + 1), a = side(i), b = side(i + 1);
            Quad({from - a, to - b, to + b, from + a}, line.m_material.colour, line.m_material.colour);
        }
    }
};

class DrawnTrail final : public DrawnQuads {
    struct Mark {
        Vec3 place, side;
        double time;
    };

    const char* GetSurface(const Renderer& renderer) const override {
        return static_cast<const Trail&>(renderer).m_isFlat ? "picture" : "trail";
    }

    void Build(Renderer& renderer, const View& view) override {
        const auto& trail = static_cast<const Trail&>(renderer);
        const double now = World::Get().m_time;
        if (m_clears != trail.m_clears) m_marks.clear();
        m_clears = trail.m_clears;
        const Pose pose = trail.GetObject().GetDrawnPose();
        if (trail.m_lifetime > 0 && (m_marks.empty() || glm::distance(m_marks.back().place, pose.position) > 0.25f))
            m_marks.push_back({pose.position, pose.Right(), now});
        while (!m_marks.empty() && now - m_marks.front().time > std::max(trail.m_lifetime, m_lifetime))
            m_marks.pop_front();
        if (trail.m_lifetime > 0) m_lifetime = trail.m_lifetime;
        for (std::size_t i = 0; i + 1 < m_marks.size(); ++i) Band(trail, view, i, now);
    }

    void Band(const Trail& trail, const View& view, std::size_t i, double now) {
        const Mark &from = m_marks[i], &to = m_marks[i + 1];
        if (to.time - from.time > 0.2) return; // a pause between two marks
        const auto side = [&](const Mark& mark) {
            return (trail.m_isFlat ? mark.side : Across(from.place, to.place, mark.place, view)) * (trail.m_width / 2);
        };
        const auto fade = [&](const Mark& mark) {
            const Colour& colour = trail.m_material.colour;
            const float near = trail.m_isFlat ? 1 : FadeByEye(mark.place, view);
            return colour.WithAlpha(colour.a * near * (1 - static_cast<float>((now - mark.time) / m_lifetime)));
        };
        Quad({from.place - side(from), to.place - side(to), to.place + side(to), from.place + side(from)}, fade(from),
             fade(to));
    }

    std::deque<Mark> m_marks;
    float m_lifetime = 0;
    int m_clears = 0;
};

class DrawnSprite final : public DrawnQuads {
    void Build(Renderer& renderer, const View& view) override {
        const auto& sprite = static_cast<const Sprite&>(renderer);
        const Pose pose = sprite.GetObject().GetDrawnPose();
        Facing(view, pose.position, sprite.m_size * Vec2(pose.scale.x, pose.scale.y) * 0.5f, sprite.m_material.colour);
    }
};

} // namespace

std::shared_ptr<Drawn> LineRenderer::MakeDrawn() { return std::make_shared<DrawnLine>(); }
std::shared_ptr<Drawn> Trail::MakeDrawn() { return std::make_shared<DrawnTrail>(); }
std::shared_ptr<Drawn> Sprite::MakeDrawn() { return std::make_shared<DrawnSprite>(); }
void Trail::Clear() { ++m_clears; }

} // namespace engine
