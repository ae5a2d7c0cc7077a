#pragma once
// Random numbers for effects only: they must not change how a seeded race runs.
#include <cstdint>

namespace engine {

inline float Chance(float low, float high) {
    static std::uint32_t seed = 1;
    seed = seed * 1664525u + 1013904223u;
    return low + (high - low) * static_cast<float>(seed >> 8) / static_cast<float>(1 << 24);
}

} // namespace engine
