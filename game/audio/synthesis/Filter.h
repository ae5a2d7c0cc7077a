#pragma once
// The filters that sounds are shaped with. Cutoffs in Hz.
#include <algorithm>
#include <cmath>
#include <numbers>

// A state variable filter: keeps what lies below, above or around its cutoff, which may move all the time.
class Filter {
public:
    struct Bands {
        float low, band, high;
    };
    void Set(float cutoff, float resonance, float rate) {
        m_g = std::tan(std::numbers::pi_v<float> * std::clamp(cutoff, 10.0f, rate * 0.45f) / rate);
        m_k = 1 / std::max(resonance, 0.5f);
        m_a = 1 / (1 + m_g * (m_g + m_k));
    }
    Bands Next(float sound) {
        const float v3 = sound - m_second;
        const float band = m_a * m_first + m_a * m_g * v3;
        const float low = m_second + m_g * band;
        m_first = 2 * band - m_first;
        m_second = 2 * low - m_second;
        return {low, band, sound - m_k * band - low};
    }

private:
    float m_g = 0, m_k = 1, m_a = 1, m_first = 0, m_second = 0;
};
