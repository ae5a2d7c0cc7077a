/*
 * Lets flite speak a text and fits the result to the synthesizer: the quiet ends are cut off, the
 * peak is brought to 1, and the rate is raised by a whole factor. One voice is made at the first
 * call and kept, so calls wait for each other.
 */
#include "Speech.h"

#include <algorithm>
#include <cmath>
#include <mutex>

extern "C" {
#include <flite/flite.h>
cst_voice* register_cmu_us_rms(const char* folder);
}

namespace {

constexpr float Quiet = 0.01f; // part of the loudest value: quieter ends are cut off

std::vector<float> WithoutSilence(const cst_wave& wave) {
    std::vector<float> sound(wave.samples, wave.samples + wave.num_samples);
    const float loudest = *std::ranges::max_element(sound, {}, [](float value) { return std::abs(value); });
    const auto isHeard = [&](float value) { return std::abs(value) > Quiet * std::abs(loudest); };
    const auto first = std::ranges::find_if(sound, isHeard);
    const auto last = std::find_if(sound.rbegin(), sound.rend(), isHeard).base();
    // If nothing is heard, `first` is the end and `last` the beginning; the max then makes an
    // empty range, and nothing is divided by a peak of 0.
    std::vector<float> words(first, std::max(first, last));
    for (float& value : words) value /= std::abs(loudest);
    return words;
}

// Windowed sinc: the voice has few values a second, and simpler ways leave a metallic copy above it.
std::vector<float> Raise(const std::vector<float>& sound, int times) {
    constexpr int Reach = 12;
    std::vector<float> weights; // for each place between two values
    for (int place = 0; place < times; ++place)
        for (int k = 1 - Reach; k <= Reach; ++k) {
            const double x = M_PI * (static_cast<double>(place) / times - k);
            // The cosine brings the weights down to 0 at the edge of the reach. At place 0 only k
            // = 0 counts, so the voice's own values are kept.
            weights.push_back(static_cast<float>((x == 0 ? 1 : std::sin(x) / x) * (0.5 + 0.5 * std::cos(x / Reach))));
        }
    std::vector<float> result;
    for (std::ptrdiff_t i = 0; i < std::ssize(sound); ++i)
        for (int place = 0; place < times; ++place) {
            float sum = 0;
            // Neighbours before the beginning or after the end are left out, as if they were
            // silent.
            for (std::ptrdiff_t k = std::max<std::ptrdiff_t>(1 - Reach, -i); k <= Reach && i + k < std::ssize(sound);
                 ++k)
                sum += sound[static_cast<std::size_t>(i + k)] *
                       weights[static_cast<std::size_t>(place * 2 * Reach + k + Reach - 1)];
            result.push_back(sum);
        }
    return result;
}

} // namespace

std::vector<float> Speak(const std::string& text, float pitch, int rate) {
    static std::mutex mutex; // all threads share one voice
    const std::lock_guard lock(mutex);
    static cst_voice* voice = (flite_init(), register_cmu_us_rms(nullptr));
    // Set at each call, as the shared voice still has the pitch of the last one.
    feat_set_float(voice->features, "f0_shift", pitch);
    cst_wave* wave = flite_text_to_wave(text.c_str(), voice);
    if (!wave) return {};
    // A whole division: 48000 / 16000 = 3.
    std::vector<float> words = Raise(WithoutSilence(*wave), rate / wave->sample_rate);
    delete_wave(wave);
    return words;
}
