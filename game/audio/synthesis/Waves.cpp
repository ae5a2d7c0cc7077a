#include "Waves.h"

#include "Filter.h"
#include "Speech.h"
#include "engine/core/Maths.h"

#include <stdexcept>
#include <utility>

using engine::FullTurn;

namespace {

// Rounds the corners of saws and squares, which would whistle otherwise (PolyBLEP).
float Corner(float phase, float step) {
    if (phase < step) return phase /= step, phase + phase - phase * phase - 1;
    if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
    return 0;
}

// Sines, triangles, saws and squares, several at once and slightly apart.
class Oscillator final : public Wave {
public:
    Oscillator(const Tone& tone, float rate, Chance& chance)
        : m_tone(tone), m_rate(rate), m_kind(tone.wave[0] == 's' ? tone.wave[1] : 't') {
        for (int i = 0; i < tone.voices; ++i) {
            const float place =
                tone.voices > 1 ? 2 * static_cast<float>(i) / static_cast<float>(tone.voices - 1) - 1 : 0;
            m_voices.push_back({tone.voices > 1 ? chance.Value() : 0, std::exp2(place * tone.detune / 1200)});
        }
        m_level = 1 / std::sqrt(static_cast<float>(tone.voices));
    }
    float Next(float frequency) override {
        float bend = 0;
        if (m_tone.fm > 0) {
            m_modulator += frequency * m_tone.fmRatio / m_rate;
            m_modulator -= std::floor(m_modulator);
            bend = m_tone.fm * std::exp(-6.9f * m_time / m_tone.fmDecay) * std::sin(FullTurn * m_modulator) / FullTurn;
            m_time += 1 / m_rate;
        }
        float sum = 0;
        for (Voice& voice : m_voices) {
            const float step = std::min(frequency * voice.factor / m_rate, 0.45f);
            voice.phase += step;
            voice.phase -= std::floor(voice.phase);
            sum += Shape(voice.phase, step, bend);
        }
        return sum * m_level;
    }

private:
    struct Voice {
        float phase, factor;
    };
    float Shape(float phase, float step, float bend) const {
        switch (m_kind) {
        case 'i': return std::sin(FullTurn * (phase + bend));
        case 'a': return 2 * phase - 1 - Corner(phase, step);
        case 'q': {
            const float half = phase + 0.5f - std::floor(phase + 0.5f);
            return (phase < 0.5f ? 1.0f : -1.0f) + Corner(phase, step) - Corner(half, step);
        }
        default: return 1 - 4 * std::abs(phase - 0.5f);
        }
    }
    const Tone& m_tone;
    float m_rate, m_level = 1, m_modulator = 0, m_time = 0;
    char m_kind; // the second letter: sIne, sAw, sQuare
    std::vector<Voice> m_voices;
};

class Noise final : public Wave {
public:
    explicit Noise(Chance& chance) : m_chance(chance) {}
    float Next(float) override { return m_chance.Noise(); }

private:
    Chance& m_chance;
};

// A struck body: wood, metal, a bell. Every partial rings and dies on its own.
class Modes final : public Wave {
public:
    Modes(const Tone& tone, float frequency, float rate, Chance& chance) {
        for (const float ratio : tone.ratios) {
            const float own = frequency * ratio * chance.Between(0.985f, 1.015f);
            if (own > rate * 0.45f) continue;
            const float seconds = tone.decay / (1 + tone.damping * (ratio - 1));
            const float shrink = std::exp(-6.9f / (seconds * rate));
            const float angle = FullTurn * own / rate;
            m_modes.push_back({2 * shrink * std::cos(angle), shrink * shrink, std::sin(angle) / std::sqrt(ratio), 0});
        }
    }
    float Next(float) override {
        float sum = 0;
        for (Mode& mode : m_modes) {
            sum += mode.now;
            const float next = mode.turn * mode.now - mode.shrink * mode.before;
            mode.before = std::exchange(mode.now, next);
        }
        return sum;
    }

private:
    struct Mode {
        float turn, shrink, now, before;
    };
    std::vector<Mode> m_modes;
};

// Plucked strings (Karplus and Strong): noise that runs round a loop as long as the string and loses its highs.
class Strings final : public Wave {
public:
    Strings(const Tone& tone, float frequency, float rate, Chance& chance) : m_damping(0.5f * tone.damping) {
        const float late = m_damping / (1 - m_damping); // what the damping adds to the loop
        for (const float ratio : tone.ratios.empty() ? std::vector<float>{1} : tone.ratios) {
            const float length = rate / (frequency * ratio) - late;
            String string;
            string.loop.resize(static_cast<std::size_t>(length));
            string.part = length - std::floor(length);
            string.keep = std::exp(-6.9f / (tone.decay * frequency * ratio));
            float soft = 0, sum = 0;
            for (float& value : string.loop) sum += value = soft += (chance.Noise() - soft) * (1 - 0.8f * tone.damping);
            for (float& value : string.loop) value -= sum / static_cast<float>(string.loop.size());
            m_strings.push_back(std::move(string));
        }
    }
    float Next(float) override {
        float sum = 0;
        for (String& string : m_strings) {
            float& place = string.loop[string.place];
            const float shifted = place + (string.last - place) * string.part;
            string.last = place;
            string.soft += (shifted - string.soft) * (1 - m_damping);
            sum += place = string.soft * string.keep;
            if (++string.place == string.loop.size()) string.place = 0;
        }
        return 2 * sum;
    }

private:
    struct String {
        std::vector<float> loop;
        std::size_t place = 0;
        float part = 0, keep = 1, last = 0, soft = 0;
    };
    std::vector<String> m_strings;
    float m_damping;
};

// Many throats, each with its own pitch, swelling and fading, all with the same vowel.
class Crowd final : public Wave {
public:
    Crowd(const Tone& tone, float rate, Chance& chance) : m_rate(rate), m_chance(chance) {
        for (int i = 0; i < tone.voices; ++i) {
            Person person{chance.Value(), chance.Between(0.6f, 2.1f),
                          chance.Value(), chance.Between(0.3f, 1.5f),
                          chance.Value(), {}};
            person.level *= person.level; // a few are near
            for (std::size_t k = 0; k < 2 && k < tone.ratios.size(); ++k)
                person.mouth[k].Set(tone.ratios[k] * chance.Between(0.85f, 1.2f), 7, rate);
            m_people.push_back(person);
        }
    }
    float Next(float frequency) override {
        if (m_frame++ % SwellFrames == 0) Swell();
        float sum = 0;
        for (Person& person : m_people) {
            if (person.loud == 0) continue;
            const float step = frequency * person.factor * (1 + 0.12f * person.loud) / m_rate;
            person.phase += step;
            if (person.phase >= 1) person.phase -= 1;
            const float throat = (2 * person.phase - 1 - Corner(person.phase, step) + 0.15f * m_chance.Noise()) *
                                 person.loud * person.level;
            sum += person.mouth[0].Next(throat).band + 0.6f * person.mouth[1].Next(throat).band;
        }
        return sum / std::sqrt(static_cast<float>(m_people.size()));
    }

private:
    static constexpr int SwellFrames = 32;
    struct Person {
        float phase, factor, swell, swellRate, level;
        Filter mouth[2];
        float loud = 0;
    };
    void Swell() {
        for (Person& person : m_people) {
            person.swell += person.swellRate * SwellFrames / m_rate;
            person.swell -= std::floor(person.swell);
            person.loud = std::max(0.0f, std::sin(FullTurn * person.swell));
        }
    }
    float m_rate;
    int m_frame = 0;
    Chance& m_chance;
    std::vector<Person> m_people;
};

// An engine turning over: a burst in the exhaust each time a cylinder fires, never quite the same, and the
// ringing of pipe and case. The pitch is that of the whole cycle, in which each cylinder fires once.
class Engine final : public Wave {
public:
    Engine(const Tone& tone, float rate, Chance& chance) : m_tone(tone), m_rate(rate), m_chance(chance) {
        m_rumble.Set(70, 0.7f, rate);
        m_pipe.Set(120 + 130 * tone.damping, 3.5f, rate);
        m_case.Set(330 + 520 * tone.damping, 3, rate);
        m_rasp.Set(1500 + 1900 * tone.damping, 2, rate);
    }
    float Next(float frequency) override {
        const float before = m_phase;
        m_phase += frequency / m_rate;
        for (const float at : m_tone.ratios)
            if ((before < at && m_phase >= at) || m_phase - 1 >= at)
                m_burst = m_chance.Between(0.85f, 1.1f), m_since = 0;
        if (m_phase >= 1) m_phase -= 1;
        m_since += 1 / m_rate;
        const float width = std::min(LongestBurst, 0.14f / (frequency * static_cast<float>(m_tone.ratios.size())));
        const float pressure = m_burst * m_since / width * std::exp(1 - m_since / width);
        const float gas = m_rumble.Next(pressure * (1 + 0.7f * m_chance.Noise())).high;
        return 0.5f * gas + 0.3f * m_pipe.Next(gas).band + 1.2f * m_case.Next(gas).band + 0.8f * m_rasp.Next(gas).band;
    }

private:
    static constexpr float LongestBurst = 0.003f;
    const Tone& m_tone;
    float m_rate, m_phase = 0, m_since = 1, m_burst = 0;
    Chance& m_chance;
    Filter m_rumble, m_pipe, m_case, m_rasp;
};

class Voice final : public Wave {
public:
    Voice(const std::string& text, float pitch, float rate) : m_sound(Speak(text, pitch, static_cast<int>(rate))) {}
    float Next(float) override { return m_place < m_sound.size() ? m_sound[m_place++] : 0; }

private:
    std::vector<float> m_sound;
    std::size_t m_place = 0;
};

} // namespace

std::unique_ptr<Wave> MakeWave(const Tone& tone, float frequency, float rate, Chance& chance) {
    if (tone.wave == "noise") return std::make_unique<Noise>(chance);
    if (tone.wave == "modes") return std::make_unique<Modes>(tone, frequency, rate, chance);
    if (tone.wave == "string") return std::make_unique<Strings>(tone, frequency, rate, chance);
    if (tone.wave == "crowd") return std::make_unique<Crowd>(tone, rate, chance);
    if (tone.wave == "engine") return std::make_unique<Engine>(tone, rate, chance);
    if (tone.wave == "speech") return std::make_unique<Voice>(tone.text, tone.pitch, rate);
    for (const char* known : {"sine", "saw", "square", "triangle"})
        if (tone.wave == known) return std::make_unique<Oscillator>(tone, rate, chance);
    throw std::runtime_error("there is no wave called " + tone.wave);
}
