/*
 * Makes the samples of a recipe. For each side the repeats of all tones are added up, the sum is
 * treated with drive, filters and echo, and its end is either blended into the beginning or faded.
 * Only then are the sides interleaved, brought to the wanted loudness and rounded to 16 bits. All
 * random values come from one Chance that is seeded with the name, so one draw more, or another
 * order of draws, changes the sounds that follow from it.
 */
#include "Synth.h"

#include "Filter.h"
#include "Loudness.h"
#include "Waves.h"
#include "engine/core/Maths.h"

using engine::FullTurn;
using engine::SoundSamples;

namespace {

using Sound = std::vector<float>;
constexpr float MostSeconds = 12;
constexpr float WholeNoise = 12000; // Hz that unfiltered noise covers
constexpr float Silence = 1e-3f, FadeSeconds = 0.015f;

// Of one repeat.
float SecondsOf(const Tone& tone) {
    // The length of speech is estimated from its text, before it is spoken: 10 letters give 0.3 +
    // 0.75 = 1.05 s.
    return tone.attack +
           (tone.wave == "speech" ? 0.3f + 0.075f * static_cast<float>(tone.text.size()) : tone.hold + tone.decay);
}

// Keeps within -1..1 with a soft knee; more drive pushes harder and gives more overtones.
float Overdrive(float value, float drive) { return std::tanh(value * (1 + drive)) / std::tanh(1 + drive); }

// One tone, at its own time and volume.
class ToneMaker {
public:
    ToneMaker(const Tone& tone, float note, float rate, float spread, Chance& chance)
        : m_tone(tone), m_rate(rate), m_pitch(note * (1 + spread * chance.Noise())),
          m_length(1 + spread * chance.Noise()), m_wave(MakeWave(tone, tone.pitch * m_pitch, rate, chance)),
          m_phase(chance.Value()) {
        m_highPass.Set(tone.high, 0.7f, rate);
        if (tone.low > 0) m_lowPass.Set(tone.low, tone.resonance, rate);
        // Makes up for the loudness that the low-pass takes from noise.
        if (tone.wave == "noise" && tone.low > 0) m_level *= std::sqrt(WholeNoise / std::max(tone.low, tone.lowTo));
    }

    float Next() {
        const float time = static_cast<float>(m_frame++) / m_rate;
        float sound = m_wave->Next(Frequency(time)) * Volume(time);
        if (m_tone.drive > 0) sound = Overdrive(sound, m_tone.drive);
        if (m_tone.low > 0) {
            // The frame has been counted up already, so 1 is the very first sample. The cutoff
            // moves in steps of 16 samples, which saves a tangent and an exponential for the
            // others.
            if (m_tone.lowTo > 0 && m_frame % 16 == 1)
                m_lowPass.Set(m_tone.lowTo + (m_tone.low - m_tone.lowTo) * std::exp(-time / m_tone.lowGlide),
                              m_tone.resonance, m_rate);
            sound = m_lowPass.Next(sound).low;
        }
        if (m_tone.high > 0) sound = m_highPass.Next(sound).high;
        return sound * m_level;
    }

private:
    float Frequency(float time) const {
        float frequency = m_tone.pitch * m_pitch;
        // After `glide` seconds 37% of the way is left: from 150 to 50 Hz in 0.05 s, it is at 87
        // Hz by then.
        if (m_tone.pitchTo > 0)
            frequency = m_pitch * (m_tone.pitchTo + (m_tone.pitch - m_tone.pitchTo) * std::exp(-time / m_tone.glide));
        // 1200 cents are an octave, so a vibrato of 100 swings a semitone up and down.
        if (m_tone.vibrato > 0) frequency *= std::exp2(m_tone.vibrato / 1200 * Swing(time, m_tone.vibratoRate));
        return frequency;
    }
    float Volume(float time) const {
        float volume = std::min(1.0f, time / std::max(m_tone.attack, 1e-5f));
        // Modes, strings and speech die away by themselves.
        const bool hasOwnEnd = m_tone.wave == "modes" || m_tone.wave == "string" || m_tone.wave == "speech";
        const float after = time - m_tone.attack - m_tone.hold;
        // e^-6.9 is about 0.001, which is the 60 dB that `decay` promises. The spread makes it a
        // little longer or shorter.
        if (!hasOwnEnd && after > 0) volume *= std::exp(-6.9f * after / (m_tone.decay * m_length));
        // Moves between full volume and 1 - wobble.
        if (m_tone.wobble > 0) volume *= 1 - m_tone.wobble * (0.5f + 0.5f * Swing(time, m_tone.wobbleRate));
        return volume;
    }
    // The phase is random for each ToneMaker, so repeats and sides do not swing in step.
    float Swing(float time, float rate) const { return std::sin(FullTurn * (time * rate + m_phase)); }

    const Tone& m_tone;
    // Members are set in the order of their declaration: m_pitch must stay ahead of m_wave, which
    // is made with it.
    float m_rate, m_pitch, m_length, m_level = m_tone.level;
    std::unique_ptr<Wave> m_wave;
    float m_phase;
    Filter m_lowPass, m_highPass;
    std::size_t m_frame = 0;
};

Sound MakeTones(const Recipe& recipe, float note, Chance& chance) {
    const auto rate = static_cast<float>(recipe.rate);
    Sound sound(static_cast<std::size_t>(SecondsOf(recipe) * rate));
    for (const Tone& tone : recipe.tones) {
        float level = 1;
        for (int i = 0; i < tone.repeats; ++i, level *= tone.fade) {
            ToneMaker maker(tone, note, rate, recipe.spread, chance);
            // The first repeat is on time. With a scatter of 1 the others come up to half of
            // `every` early or late.
            const float late = i > 0 ? tone.scatter * (chance.Value() - 0.5f) : 0;
            const auto first = static_cast<std::size_t>((tone.at + tone.every * (static_cast<float>(i) + late)) * rate);
            // A fifth more than the nominal length leaves room for a decay that the spread has
            // made longer. A repeat that would start after the end of the sound is skipped by the
            // loop.
            const std::size_t last =
                std::min(sound.size(), first + static_cast<std::size_t>(1.2f * SecondsOf(tone) * rate));
            for (std::size_t k = first; k < last; ++k) sound[k] += level * maker.Next();
        }
    }
    return sound;
}

// Drive comes ahead of the filters, so that they also shape the overtones it adds.
void Treat(Sound& sound, const Recipe& recipe) {
    const auto rate = static_cast<float>(recipe.rate);
    Filter low, high;
    low.Set(recipe.low, 0.7f, rate);
    high.Set(recipe.high, 0.7f, rate);
    for (float& value : sound) {
        if (recipe.drive > 0) value = Overdrive(value, recipe.drive);
        if (recipe.low > 0) value = low.Next(value).low;
        if (recipe.high > 0) value = high.Next(value).high;
    }
    const auto echo = static_cast<std::size_t>(recipe.echo * rate);
    // Works in place from front to back, so an echo is echoed again: at 0.3 the next ones are 0.09
    // and 0.027.
    for (std::size_t i = echo; echo > 0 && i < sound.size(); ++i) sound[i] += recipe.echoLevel * sound[i - echo];
}

// Blends the end into the beginning and drops it. What differs there (noise) needs more volume in the middle
// of the blend than what is alike (a whole number of an engine's turns).
void CloseLoop(Sound& sound, std::size_t blend) {
    // A sound shorter than two blends stays as it is, since both stretches would overlap.
    if (sound.size() < 2 * blend) return;
    const std::size_t end = sound.size() - blend;
    double both = 0, first = 1e-9, last = 1e-9;
    for (std::size_t i = 0; i < blend; ++i) {
        both += sound[i] * sound[end + i];
        first += sound[i] * sound[i];
        last += sound[end + i] * sound[end + i];
    }
    // 0 for unrelated stretches, 1 for equal ones. The 1e-9 above keeps silence from dividing 0 by
    // 0.
    const auto alike = static_cast<float>(std::max(0.0, both / std::sqrt(first * last)));
    for (std::size_t i = 0; i < blend; ++i) {
        const float in = static_cast<float>(i) / static_cast<float>(blend), out = 1 - in;
        // The first value becomes sound[end], which is what followed the last value that is kept,
        // so the seam does not click. Halfway, unrelated stretches are divided by 0.71 and equal
        // ones by 1.
        sound[i] = (sound[i] * in + sound[end + i] * out) / std::sqrt(in * in + out * out + 2 * alike * in * out);
    }
    sound.resize(end);
}

// Cuts off what is 60 dB below the peak, then fades the rest down to 0 at the last value.
void EndSoftly(Sound& sound, float rate) {
    if (sound.empty()) return;
    const float peak = std::abs(*std::ranges::max_element(sound, {}, [](float value) { return std::abs(value); }));
    while (!sound.empty() && std::abs(sound.back()) < Silence * peak) sound.pop_back();
    const auto fade = std::min(sound.size(), static_cast<std::size_t>(FadeSeconds * rate));
    for (std::size_t i = 0; i < fade; ++i)
        sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
}

// Scales to the wanted loudness. Peaks are rounded off, not clipped.
SoundSamples Finish(const Sound& left, const Sound& right, const Recipe& recipe) {
    SoundSamples samples;
    samples.rate = recipe.rate;
    samples.channels = recipe.isWide ? 2 : 1;
    Sound sound;
    // The sides may have been trimmed to different lengths; the shorter one is filled up with
    // silence.
    for (std::size_t i = 0; i < std::max(left.size(), right.size()); ++i) {
        sound.push_back(i < left.size() ? left[i] : 0);
        if (recipe.isWide) sound.push_back(i < right.size() ? right[i] : 0);
    }
    // Wanted -15 and measured -21 are 6 dB apart, a gain of about 2.
    const float gain = std::pow(10.0f, (recipe.loudness - Loudness(sound, samples.channels, recipe.rate)) / 20);
    for (const float value : sound) {
        const float loud = std::abs(value * gain);
        // Below 0.7 nothing changes. Above it the curve nears 0.98 but does not pass it, so the
        // result fits into 16 bits: 1.0 becomes 0.92.
        const float bent = loud < 0.7f ? loud : 0.7f + 0.28f * std::tanh((loud - 0.7f) / 0.28f);
        samples.samples.push_back(static_cast<std::int16_t>(std::lround(std::copysign(bent, value) * 32767)));
    }
    return samples;
}

} // namespace

// Key 69 is the A at 440 Hz, and 12 keys double it: 57 gives 220.
float NoteFrequency(int key) { return 440 * std::exp2(static_cast<float>(key - 69) / 12); }

double SecondsOf(const Recipe& recipe) {
    // CloseLoop drops the blend again: 2 s with a loop of 0.5 are made as 2.5 s.
    if (recipe.seconds > 0) return recipe.seconds + recipe.loop;
    double seconds = 0;
    for (const Tone& tone : recipe.tones)
        seconds =
            std::max<double>(seconds, tone.at + tone.every * static_cast<float>(tone.repeats - 1) + SecondsOf(tone));
    // Leaves room for three echoes. The upper limit holds only where the recipe does not set
    // `seconds` itself.
    return std::min<double>(seconds + 3 * recipe.echo, MostSeconds);
}

SoundSamples MakeSound(const Recipe& recipe, const std::string& name, float note) {
    Chance chance(name);
    Sound sides[2];
    // The second side goes on with the same Chance and so draws other values, which is what makes
    // the sides differ.
    for (int side = 0; side < (recipe.isWide ? 2 : 1); ++side) {
        Sound& sound = sides[side] = MakeTones(recipe, note, chance);
        Treat(sound, recipe);
        // A loop must not be trimmed or faded, or there would be a gap each time it comes round.
        if (recipe.loop > 0) CloseLoop(sound, static_cast<std::size_t>(recipe.loop * static_cast<float>(recipe.rate)));
        else EndSoftly(sound, static_cast<float>(recipe.rate));
    }
    return Finish(sides[0], sides[1], recipe);
}
