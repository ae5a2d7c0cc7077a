#pragma once
// The room that all sounds share: a large hall of about two seconds.
#include <array>
#include <span>
#include <vector>

namespace engine {

class Reverb {
public:
    Reverb();
    // Adds the room's answer to what was sent to it.
    void Mix(std::span<const float> sent, std::span<float> stereo);

private:
    struct Line {
        std::vector<float> delay;
        std::size_t place = 0;
        float decay = 0, damped = 0;
    };
    std::array<Line, 8> m_lines;
    std::size_t m_quietFrames = 0; // since the last input: stops after the echo
};

} // namespace engine
