#include "TrackLine.h"

#include <glm/geometric.hpp>

#include <cmath>

using namespace engine;

namespace {

constexpr int PiecesOfPoint = 40; // between two points of the layout, before equal rows are cut

// The smooth way through b and c, with a before and d behind them.
float Smooth(float a, float b, float c, float d, float t) {
    return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}

} // namespace

TrackLine::TrackLine(const TrackLayout& layout) : m_verge(layout.verge) {
    const auto& points = layout.points;
    const std::size_t count = points.size();
    std::vector<Row> fine;
    for (std::size_t i = 0; i < count; ++i)
        for (int piece = 0; piece < PiecesOfPoint; ++piece) {
            const TrackPoint* near[] = {&points[(i + count - 1) % count], &points[i], &points[(i + 1) % count],
                                        &points[(i + 2) % count]};
            const float t = static_cast<float>(piece) / PiecesOfPoint;
            const auto smooth = [&](float TrackPoint::*value) {
                return Smooth(near[0]->*value, near[1]->*value, near[2]->*value, near[3]->*value, t);
            };
            fine.push_back({{smooth(&TrackPoint::x), smooth(&TrackPoint::y), smooth(&TrackPoint::z)},
                            smooth(&TrackPoint::bank),
                            smooth(&TrackPoint::road)});
        }

    std::vector<float> distances{0};
    for (std::size_t i = 0; i < fine.size(); ++i)
        distances.push_back(distances.back() + glm::length(fine[(i + 1) % fine.size()].position - fine[i].position));
    const int rows = std::max(static_cast<int>(distances.back() / m_step), 1);
    m_step = distances.back() / static_cast<float>(rows);
    std::size_t at = 0;
    for (int row = 0; row < rows; ++row) {
        const float along = m_step * static_cast<float>(row);
        while (distances[at + 1] <= along) ++at;
        const float part = (along - distances[at]) / (distances[at + 1] - distances[at]);
        const Row &from = fine[at], &to = fine[(at + 1) % fine.size()];
        m_rows.push_back(
            {Lerp(from.position, to.position, part), Lerp(from.bank, to.bank, part), Lerp(from.road, to.road, part)});
    }
}

TrackLine::Row TrackLine::Blend(float along) const {
    const float count = static_cast<float>(m_rows.size());
    float place = std::fmod(along / m_step, count);
    if (place < 0) place += count;
    const std::size_t row = static_cast<std::size_t>(place) % m_rows.size();
    const float part = place - std::floor(place);
    const Row &from = m_rows[row], &to = m_rows[(row + 1) % m_rows.size()];
    return {Lerp(from.position, to.position, part), Lerp(from.bank, to.bank, part), Lerp(from.road, to.road, part)};
}

Vec3 TrackLine::At(float along, float right) const {
    return Blend(along).position + (right == 0 ? Vec3(0) : Right(along) * right);
}

Vec3 TrackLine::Forward(float along) const {
    return Normalise(Blend(along + m_step).position - Blend(along - m_step).position);
}

Vec3 TrackLine::Right(float along) const {
    const Vec3 forward = Forward(along);
    return AngleAxis(-Blend(along).bank, forward) * Normalise(glm::cross(Vec3(0, 1, 0), forward));
}

Vec3 TrackLine::Up(float along) const { return glm::cross(Forward(along), Right(along)); }
float TrackLine::GetRoad(float along) const { return Blend(along).road; }

float TrackLine::GetBend(float along) const {
    constexpr float Reach = 4;
    const Vec3 before = Forward(along - Reach), after = Forward(along + Reach);
    return (before.z * after.x - before.x * after.z) / (2 * Reach);
}

float TrackLine::FindNearest(Vec3 point, float* distance) const {
    float best = 1e30f;
    std::size_t nearest = 0;
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        const Vec3 way = m_rows[i].position - point;
        if (const float square = way.x * way.x + way.z * way.z; square < best) best = square, nearest = i;
    }
    if (distance) *distance = std::sqrt(best);
    return m_step * static_cast<float>(nearest);
}

RampShape::RampShape(const TrackLine& line, const TrackRampData& ramp) {
    constexpr float Shoulder = 5, Back = 0.7f; // metres; length of the slope down, of that up
    const float end = ramp.at + ramp.length;
    for (const int side : {0, 1}) {
        const float half = ramp.width / 2 * (side ? 1.0f : -1.0f), wide = half + std::copysign(Shoulder, half);
        foot[side] = line.At(ramp.at, ramp.right + wide);
        top[side] = line.At(end, ramp.right + half) + Vec3(0, ramp.height, 0);
        behind[side] = line.At(end + ramp.length * Back, ramp.right + wide);
    }
}
