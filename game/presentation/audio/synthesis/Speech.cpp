#include "Speech.h"

#include <algorithm>
#include <cmath>
#include <mutex>

extern "C" {
#include <flite/flite.h>
cst_voice* register_cmu_us_rms(const char* folder);
}

namespace {

constexpr float Quiet = 0.01f; // what comes before and after the words

std::vector<float> WithoutSilence(const cst_wave& wave) {
    std::vector<float> sound(wave.samples, wave.samples + wave.num_samples);
    const float loudest = *std::ranges::max_element(sound, {}, [](float value) { return std::abs(value); });
    const auto isHeard = [&](float value) { return std::abs(value) > Quiet * std::abs(loudest); };
    const auto first = std::ranges::find_if(sound, isHeard);
    const auto last = std::find_if(sound.rbegin(), sound.rend(), isHeard).base();
    std::vector<float> words(first, std::max(first, last));
    for (float& value : words) value /= std::abs(loudest);
    return words;
}

// Windowed sinc: the voice has only 16,000 values a second, and simpler ways leave a metallic copy above it.
std::vector<float> Resample(const std::vector<float>& sound, double step) {
    constexpr int Reach = 12;
    std::vector<float> result(static_cast<std::size_t>(static_cast<double>(sound.size()) / step));
    for (std::size_t i = 0; i < result.size(); ++i) {
        const double at = static_cast<double>(i) * step;
        const auto middle = static_cast<std::ptrdiff_t>(at);
        for (std::ptrdiff_t k = std::max<std::ptrdiff_t>(0, middle - Reach + 1); k <= middle + Reach && k < std::ssize(sound); ++k) {
            const double x = M_PI * (at - static_cast<double>(k));
            const double sinc = std::abs(x) < 1e-9 ? 1 : std::sin(x) / x;
            result[i] += sound[static_cast<std::size_t>(k)] * static_cast<float>(sinc * (0.5 + 0.5 * std::cos(x / Reach)));
        }
    }
    return result;
}

} // namespace

std::vector<float> Speak(const std::string& text, float pitch, int rate) {
    static std::mutex mutex; // the voice is one for all threads
    const std::lock_guard lock(mutex);
    static cst_voice* voice = (flite_init(), register_cmu_us_rms(nullptr));
    feat_set_float(voice->features, "f0_shift", pitch);
    cst_wave* wave = flite_text_to_wave(text.c_str(), voice);
    if (!wave) return {};
    std::vector<float> words = Resample(WithoutSilence(*wave), static_cast<double>(wave->sample_rate) / rate);
    delete_wave(wave);
    return words;
}
