#pragma once
// One sample or one score while it plays. Used by the mixer alone, on whatever thread mixes.
#include "Sound.h"

#include <array>
#include <memory>
#include <span>

namespace engine {

constexpr int BlockFrames = 256;                  // volumes and pitches move in a straight line over a block
using Block = std::array<float, 2 * BlockFrames>; // interleaved stereo

struct Gain {
    float left = 0, right = 0;
    Gain operator*(float factor) const { return {left * factor, right * factor}; }
    bool IsSilent() const { return left == 0 && right == 0; }
};

class Voice {
public:
    virtual ~Voice() = default;
    // Adds its next frames, its volume moving to `gain`. False once it has ended.
    virtual bool Mix(std::span<float> stereo, float pitch, Gain gain) = 0;
};

class SampleVoice final : public Voice {
public:
    SampleVoice(std::shared_ptr<const SoundSamples> samples, bool isLooping)
        : m_samples(std::move(samples)), m_isLooping(isLooping) {}
    bool Mix(std::span<float> stereo, float pitch, Gain gain) override;

private:
    template <int Channels>
    bool Mix(std::span<float> stereo, double step, Gain gain);
    bool Skip(double frames);
    template <int Channels>
    float Read(std::int64_t frame, int channel) const;

    std::shared_ptr<const SoundSamples> m_samples;
    bool m_isLooping, m_isNew = true;
    double m_frame = 0, m_step = 0;
    Gain m_gain;
};

class ScoreVoice final : public Voice {
public:
    using Instruments = std::vector<std::shared_ptr<const SoundSamples>>;
    ScoreVoice(std::shared_ptr<const Score> score, Instruments instruments, bool isLooping);
    bool Mix(std::span<float> stereo, float pitch, Gain gain) override;

private:
    struct Note {
        SampleVoice voice;
        const Score::Note* note;
        std::int64_t left, fade; // frames until it fades, and for how long
    };
    void MixNotes(std::span<float> stereo);
    float GiveWay() const;

    std::shared_ptr<const Score> m_score;
    Instruments m_instruments;
    std::vector<Note> m_playing;
    std::size_t m_next = 0;
    std::int64_t m_frame = 0;
    bool m_isLooping, m_isNew = true;
    Gain m_gain;
};

} // namespace engine
