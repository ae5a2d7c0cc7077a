#pragma once
// Keeps the mix below full scale by turning it down just before a peak, instead of cutting the peak off.
#include <array>
#include <span>

namespace engine {

class Limiter {
public:
    // The sound comes out one part (3 ms) later.
    void Process(std::span<float> stereo);

private:
    static constexpr std::size_t Part = 2 * 128; // divides a block
    std::array<float, Part> m_waiting{};
    float m_gain = 1, m_waitingNeeds = 1;
};

} // namespace engine
