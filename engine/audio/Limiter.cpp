#include "Limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
constexpr float Ceiling = 0.89f, ReleaseAPart = 0.004f; // back to full in half a second or so
} // namespace

void Limiter::Process(std::span<float> stereo) {
    for (std::size_t start = 0; start + Part <= stereo.size(); start += Part) {
        const std::span<float> part = stereo.subspan(start, Part);
        float peak = 0;
        for (const float value : part) peak = std::max(peak, std::abs(value));
        const float needs = peak > Ceiling ? Ceiling / peak : 1;
        // A straight line between two gains that are both low enough is low enough all the way.
        const float to = std::min({m_waitingNeeds, needs, m_gain + ReleaseAPart});
        const float change = (to - m_gain) / static_cast<float>(Part / 2);
        for (std::size_t i = 0; i < Part; i += 2) {
            m_gain += change;
            std::swap(part[i], m_waiting[i]);
            std::swap(part[i + 1], m_waiting[i + 1]);
            part[i] *= m_gain;
            part[i + 1] *= m_gain;
        }
        m_gain = to;
        m_waitingNeeds = needs;
    }
}

} // namespace engine
