#include "Elements.h"

#include "Pen.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(CanvasLayer)
REGISTER_COMPONENT(Group)
REGISTER_COMPONENT(Icon)
REGISTER_COMPONENT(Line)
REGISTER_COMPONENT(Effect)

Graphic::Graphic() { Theme::Get(); }

void Icon::Draw(const Manner& manner, FlatMesh& mesh) const {
    const IconShape* shape = Theme::Get().FindIcon(m_icon);
    if (!shape) return;
    const Vec2 centre = manner.size * manner.scale * 0.5f;
    const float radius = std::min(centre.x, centre.y);
    Pen pen(mesh);
    if (m_hasShade)
        pen.Icon(*shape, centre, radius, 0, Hex(0x1A1030, 0.55f * m_colour.a), std::max(1.5f, radius * 0.12f));
    pen.Icon(*shape, centre, radius, 0, m_colour);
}

void Line::Draw(const Manner& manner, FlatMesh& mesh) const {
    std::vector<Vec2> points;
    for (const Vec2 point : m_points) points.push_back(Vec2(point.x, 1 - point.y) * manner.size * manner.scale);
    Pen(mesh).Line(points, m_width * manner.scale, m_isClosed, m_colour);
}

void Effect::OnEnable() {
    m_particles.clear();
    m_due = 0;
    Burst(m_burst);
}

void Effect::Burst(int count) {
    const Rect* rect = GetObject().Get<Rect>();
    const Vec2 size = rect ? rect->GetSize() : Vec2(0);
    for (int i = 0; i < count; ++i) {
        const float direction = glm::radians(m_direction + Random::Range(-0.5f, 0.5f) * m_spread);
        const float speed = m_speed * Random::Range(0.5f, 1.0f);
        const Colour colour =
            m_colours.empty()
                ? Colour{}
                : m_colours[static_cast<std::size_t>(Random::Range(0, static_cast<int>(m_colours.size())))];
        m_particles.push_back({.position = size * Vec2(Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)),
                               .velocity = speed * Vec2(std::cos(direction), std::sin(direction)),
                               .angle = Random::Range(0.0f, 360.0f),
                               .spin = m_spin * Random::Range(-1.0f, 1.0f),
                               .age = 0,
                               .colour = colour});
    }
}

void Effect::OnFrame() {
    const float seconds = GetWorld().m_frameSeconds;
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.velocity.y -= m_gravity * seconds;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(m_particles, [this](const Particle& particle) { return particle.age >= m_seconds; });
    m_due += m_rate * seconds;
    const float whole = std::floor(m_due);
    m_due -= whole;
    Burst(static_cast<int>(whole));
}

void Effect::Draw(const Manner& manner, FlatMesh& mesh) const {
    mesh.key = 0; // drawn anew in each frame
    const IconShape* shape = Theme::Get().FindIcon(m_icon);
    if (!shape) return;
    for (const Particle& particle : m_particles) {
        const float left = 1 - particle.age / m_seconds, shown = std::min(left * 3, 1.0f);
        const Vec2 place = manner.size * 0.5f + Vec2(particle.position.x, -particle.position.y);
        Pen(mesh).Icon(*shape, place * manner.scale, m_size / 2 * (0.5f + 0.5f * shown) * manner.scale, particle.angle,
                       particle.colour * m_colour * Colour{1, 1, 1, shown});
    }
}

} // namespace engine
