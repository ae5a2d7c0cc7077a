/*
 * Eight delay lines feed each other to make the echo. For each frame all lines are read and damped
 * first, then each is written with a mix of all eight plus new input, so no line hears a value of
 * the same frame. Even lines take and give the left channel, odd ones the right.
 */
#include "Reverb.h"

#include "Sound.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
constexpr std::array<std::size_t, 8> Lengths{1427, 1669, 1973, 2251,
                                             2579, 2917, 3301, 3727}; // primes: no echo repeats another
constexpr float Seconds = 1.9f, Damping = 0.42f, Level = 0.32f;
} // namespace

Reverb::Reverb() {
    for (std::size_t i = 0; i < m_lines.size(); ++i) {
        m_lines[i].delay.resize(Lengths[i]);
        // Sound that has gone round for `Seconds` has fallen to a thousandth, whatever the length
        // of its line: 1427 frames give about 0.90 a pass.
        m_lines[i].decay = std::pow(10.0f, -3 * static_cast<float>(Lengths[i]) / (Seconds * SoundRate));
    }
}

void Reverb::Mix(std::span<const float> sent, std::span<float> stereo) {
    const bool isSent = std::ranges::any_of(sent, [](float value) { return std::abs(value) > 1e-5f; });
    m_quietFrames = isSent ? 0 : m_quietFrames + sent.size() / 2;
    // After 3.8 s without input the echo is down to about a millionth, and the work is saved. New
    // input resets the count above, so it is heard in the same block.
    if (m_quietFrames > static_cast<std::size_t>(2 * Seconds * SoundRate)) return;
    for (std::size_t i = 0; i < stereo.size(); i += 2) {
        std::array<float, 8> out;
        float sum = 0;
        for (std::size_t line = 0; line < out.size(); ++line) {
            Line& l = m_lines[line];
            // Keeps 0.42 of the last value, a low-pass filter that makes high tones die away
            // sooner.
            l.damped += (l.delay[l.place] - l.damped) * (1 - Damping);
            sum += out[line] = l.damped * l.decay;
        }
        // Each line hears all others (a Householder matrix keeps the energy), left and right by turns.
        for (std::size_t line = 0; line < out.size(); ++line) {
            Line& l = m_lines[line];
            // 0.25 is 2 divided by the number of lines and has to change with it.
            l.delay[l.place] = out[line] - sum * 0.25f + sent[i + line % 2];
            if (++l.place == l.delay.size()) l.place = 0;
        }
        stereo[i] += Level * (out[0] - out[2] + out[4] - out[6]);
        stereo[i + 1] += Level * (out[1] - out[3] + out[5] - out[7]);
    }
}

} // namespace engine
