#pragma once
// Random numbers that are the same in every run and on every machine: a recipe always gives the same sound.
#include <cstdint>
#include <string_view>

class Chance {
public:
    explicit Chance(std::string_view seed) {
        for (const char letter : seed) m_state = (m_state ^ static_cast<std::uint8_t>(letter)) * 1099511628211ull;
        if (m_state == 0) m_state = 1;
    }
    float Value() { // 0..1
        m_state ^= m_state << 13;
        m_state ^= m_state >> 7;
        m_state ^= m_state << 17;
        return static_cast<float>(m_state >> 40) * (1.0f / (1 << 24));
    }
    float Between(float low, float high) { return low + (high - low) * Value(); }
    float Noise() { return 2 * Value() - 1; }

private:
    std::uint64_t m_state = 14695981039346656037ull;
};
