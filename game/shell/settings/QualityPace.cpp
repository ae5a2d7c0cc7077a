#include "QualityPace.h"

#include <algorithm>
#include <utility>

namespace {

constexpr double LateSeconds = 1 / 40.0, CalmSeconds = 1 / 48.0; // between two pictures; displays show 50 or more
constexpr double MostProcessor = 0.040, CalmProcessor = 0.022;   // seconds; the next level can cost half as much again
constexpr double StallSeconds = 1;                               // loading, or a machine that slept
constexpr int LateEnough = 4;                                    // seconds in a row
constexpr int MostPatience = 960;

} // namespace

void QualityPace::Forget() {
    m_seconds = 0;
    m_frames = m_late = m_tight = m_lateSeconds = m_calmSeconds = 0;
}

QualityPace::Advice QualityPace::Judge(const Frame& frame) {
    if (frame.seconds > StallSeconds || frame.isStarting) {
        Forget();
        return Advice::Stay;
    }
    const double processor = frame.isSoftware ? frame.processor : 0;
    m_seconds += frame.seconds;
    ++m_frames;
    m_late += frame.seconds > LateSeconds || processor > MostProcessor;
    m_tight += frame.seconds > CalmSeconds || processor > CalmProcessor;
    return m_seconds < 1 ? Advice::Stay : EndSecond();
}

QualityPace::Advice QualityPace::EndSecond() {
    const bool isLate = m_late * 2 > m_frames, isCalm = m_tight * 10 < m_frames;
    m_seconds = 0;
    m_frames = m_late = m_tight = 0;
    m_lateSeconds = isLate ? m_lateSeconds + 1 : 0;
    m_calmSeconds = isCalm ? m_calmSeconds + 1 : 0;
    if (m_lateSeconds >= LateEnough) {
        if (std::exchange(m_isTrying, false)) m_patience = std::min(m_patience * 2, MostPatience);
        Forget();
        return Advice::Plainer;
    }
    if (m_calmSeconds < m_patience) return Advice::Stay;
    m_isTrying = true;
    Forget();
    return Advice::Richer;
}
