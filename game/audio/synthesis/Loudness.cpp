/*
 * Runs each channel through its own pair of filters and adds the energy of all channels up in
 * steps of a quarter window. Four neighbouring steps make a window, so the window moves on by 0.05
 * s at a time, and the loudest one counts.
 */
#include "Loudness.h"

#include "Filter.h"

#include <vector>

namespace {
constexpr float WindowSeconds = 0.2f;
} // namespace

float Loudness(std::span<const float> sound, int channels, int rate) {
    const std::size_t frames = sound.size() / static_cast<std::size_t>(channels);
    const auto window = static_cast<std::size_t>(WindowSeconds * static_cast<float>(rate)), step = window / 4;
    std::vector<double> energy(frames / step + 1); // of each step
    for (int channel = 0; channel < channels; ++channel) {
        Filter shelf, rumble;
        shelf.Set(1500, 0.707f, static_cast<float>(rate));
        rumble.Set(110, 0.7f, static_cast<float>(rate));
        for (std::size_t i = 0; i < frames; ++i) {
            const float value = sound[i * static_cast<std::size_t>(channels) + static_cast<std::size_t>(channel)];
            const float present = value + 0.585f * shelf.Next(value).high; // +4 dB above 1.5 kHz
            const float heard = rumble.Next(present).high;
            energy[i / step] += static_cast<double>(heard) * heard;
        }
    }
    double loudest = 0;
    for (std::size_t i = 0; i < energy.size(); ++i) {
        double sum = 0;
        for (std::size_t k = i; k < std::min(i + 4, energy.size()); ++k) sum += energy[k];
        loudest = std::max(loudest, sum);
    }
    const double speakers = channels == 1 ? 2 : 1; // both play a single channel
    // Divides by a whole window even if the sound is shorter, so a brief click measures quieter.
    // The 1e-12 keeps the logarithm finite: silence gives -120.7.
    return static_cast<float>(10 * std::log10(speakers * loudest / static_cast<double>(window) + 1e-12)) - 0.7f;
}
