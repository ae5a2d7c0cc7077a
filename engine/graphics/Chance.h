#pragma once
// Random numbers for effects only: they must not change how a seeded race runs.
#include <cstdint>

namespace engine {

inline std::uint32_t Roll(std::uint32_t& seed) { return seed = seed * 1664525u + 1013904223u; }

// With a seed of its own, what is made looks the same each time.
inline float Chance(std::uint32_t& seed, float low, float high) {
    return low + (high - low) * static_cast<float>(Roll(seed) >> 8) / static_cast<float>(1 << 24);
}

inline float Chance(float low, float high) {
    static std::uint32_t seed = 1;
    return Chance(seed, low, high);
}

} // namespace engine
