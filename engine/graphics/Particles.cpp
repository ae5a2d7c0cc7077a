/*
 * Simulates and draws small short-lived quads. Particles itself keeps only settings, times and a
 * play count; DrawnParticles holds the living ones and steps them in Build by the world's clock:
 * it ages and removes, then emits, then shows. Play and Stop reach Build only through m_plays and
 * m_endsAt, so they take effect at the next Build, and what already flies lives on after Stop.
 */
#include "Chance.h"
#include "Drawing.h"
#include "engine/core/World.h"

#include <glm/geometric.hpp>

#include <cmath>
#include <limits>

namespace engine {

namespace {

constexpr double LongUnseen = 0.5; // seconds

struct Particle {
    Vec3 place, velocity;
    float age, life, size, turn;
};

class DrawnParticles final : public DrawnQuads {
protected:
    const char* GetSurface(const Renderer& renderer) const override {
        return static_cast<const Particles&>(renderer).m_look.surface == "puff" ? "puff" : "spark";
    }

    void Build(Renderer& renderer, const View& view) override {
        auto& particles = static_cast<Particles&>(renderer);
        const ParticleLook& look = particles.m_look;
        const World& world = World::Get();
        const float seconds = static_cast<float>(std::min(world.m_time - m_time, 0.1));
        if (world.m_time - m_time > LongUnseen) { // what lived then has died
            m_living.clear();
            // Taking the present pose also keeps rateOverDistance from filling the way travelled
            // unseen.
            m_before = renderer.GetObject().GetDrawnPose();
        }
        // Set before Emit, which compares it with m_endsAt.
        m_time = world.m_time;
        Age(look, seconds);
        Emit(particles, seconds);
        const Pose frame = look.isInWorld ? Pose{} : renderer.GetObject().GetDrawnPose();
        for (const Particle& particle : m_living) Show(particle, look, renderer.m_material.colour, frame, view);
    }

private:
    void Age(const ParticleLook& look, float seconds) {
        for (Particle& particle : m_living) {
            particle.age += seconds;
            particle.velocity += look.pull * seconds;
            particle.place += particle.velocity * seconds;
            particle.size += look.growth * seconds;
        }
        std::erase_if(m_living, [](const Particle& particle) { return particle.age >= particle.life; });
    }

    void Emit(const Particles& particles, float seconds) {
        const ParticleLook& look = particles.m_look;
        const Pose now = particles.GetObject().GetDrawnPose();
        // Several plays between two builds give one burst, and what was left in m_due is dropped.
        if (m_plays != particles.m_plays) { // played anew
            m_plays = particles.m_plays;
            m_before = now;
            m_due = static_cast<float>(look.burst);
        }
        if (particles.m_isEmitting && m_time < particles.m_endsAt)
            m_due += look.rate * seconds + look.rateOverDistance * glm::length(now.position - m_before.position);
        // The fraction is carried over: 50 a second at 0.016 seconds gives 0.8 and no particle,
        // the next step 1.6, so one, and 0.6 remain.
        const int count = static_cast<int>(m_due);
        m_due -= static_cast<float>(count);
        // With a count of 4, part runs 0.25, 0.5, 0.75, 1, so the first is already three quarters
        // of the step old and the last is new. What exceeds look.most is lost, not postponed.
        for (int i = 0; i < count && m_living.size() < static_cast<std::size_t>(look.most); ++i) {
            // Spread over the way since the last picture, or a fast bike would leave single clouds.
            const float part = (static_cast<float>(i) + 1) / static_cast<float>(count);
            Pose at = now;
            at.position = Lerp(m_before.position, now.position, part);
            m_living.push_back(Make(look, look.isInWorld ? at : Pose{}, (1 - part) * seconds));
        }
        m_before = now;
    }

    static Particle Make(const ParticleLook& look, const Pose& at, float age) {
        // The root spreads directions evenly over the cone, which would otherwise crowd its
        // middle: at 30 degrees a chance of 0.25 gives 15.
        const float around = Chance(0, FullTurn), cone = glm::radians(look.angle) * std::sqrt(Chance(0, 1));
        const Vec3 way =
            at.rotation * Vec3(std::sin(cone) * std::cos(around), std::cos(cone), std::sin(cone) * std::sin(around));
        const Vec3 velocity = way * Chance(look.speedLow, look.speedHigh);
        return {at.position + velocity * age,
                velocity,
                age,
                std::max(Chance(look.lifeLow, look.lifeHigh), 0.01f),
                look.startSize * Chance(0.8f, 1.2f),
                Chance(0, FullTurn)};
    }

    void Show(const Particle& particle, const ParticleLook& look, const Colour& tone, const Pose& frame,
              const View& view) {
        const Colour colour = Lerp(look.start, look.end, particle.age / particle.life) * tone;
        const Vec3 place = frame.ToWorld(particle.place);
        const float half = std::max(particle.size, 0.0f) / 2;
        if (look.surface != "spark")
            return Facing(view, place, {half, half}, colour, look.surface == "puff" ? particle.turn : 0);
        const Vec3 way = Normalise(frame.rotation * particle.velocity) * half * 2.2f; // a streak along its flight
        // Square to both flight and line of sight, so the streak turns its flat side to the eye. A
        // size of 1 makes it 2.2 long and 0.5 wide.
        const Vec3 side = Normalise(glm::cross(way, view.eye - place)) * half * 0.5f;
        Quad({place - way - side, place + way - side, place + way + side, place - way + side}, colour, colour);
    }

    std::vector<Particle> m_living;
    Pose m_before;
    double m_time = 0;
    float m_due = 0;
    int m_plays = 0;
};

} // namespace

std::shared_ptr<Drawn> Particles::MakeDrawn() { return std::make_shared<DrawnParticles>(); }

void Particles::Play() {
    const double now = GetWorld().m_time;
    ++m_plays;
    m_startedAt = now;
    m_endsAt = m_look.isLooping ? std::numeric_limits<double>::infinity() : now + m_look.seconds;
}

void Particles::Stop() { m_endsAt = std::min(m_endsAt, GetWorld().m_time); }

// Goes on for the longest life after the last emission. The check of m_startedAt is needed after
// OnDisable: with an m_endsAt of -1 and a life of 3, the time 1 would still count as playing.
bool Particles::IsPlaying() const { return m_startedAt >= 0 && GetWorld().m_time < m_endsAt + m_look.lifeHigh; }

void Particles::OnEnable() {
    Renderer::OnEnable();
    if (m_playsOnEnable) Play();
}

void Particles::OnDisable() {
    Renderer::OnDisable();
    m_startedAt = m_endsAt = -1;
}

} // namespace engine
