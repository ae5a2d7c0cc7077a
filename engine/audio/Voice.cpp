/*
 * Voices add themselves to a block and return false once they have nothing more to play.
 * SampleVoice reads one set of samples at a fractional position; ScoreVoice plays notes through a
 * SampleVoice each and shapes their sum. The caller gives one gain per block, and both glide to it
 * in a straight line from the gain of the block before, so changes do not click.
 */
#include "Voice.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float ToFloat = 1 / 32768.0f;
constexpr std::int64_t ShortestFade = SoundRate / 40; // of a note that ends; long notes take a sixth of their length

std::int64_t ToFrames(double seconds) { return std::llround(seconds * SoundRate); }

// A smooth curve through four neighbours; `part` is the way from b to c.
float Between(float a, float b, float c, float d, float part) {
    // Gives exactly b at 0 and c at 1. The slope at b is half of c - a, so neighbouring pieces
    // join without a corner.
    return b + 0.5f * part * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)));
}

} // namespace

template <int Channels>
float SampleVoice::Read(std::int64_t frame, int channel) const {
    const auto count = static_cast<std::int64_t>(m_samples->Frames()),
               start = static_cast<std::int64_t>(m_samples->loopStart);
    if (frame >= count) {
        if (!m_isLooping) return 0;
        // With 100 frames and a loop from 40, frame 101 is read as 41. The loop must start before
        // the last frame ends, or this divides by zero.
        frame = start + (frame - count) % (count - start);
    }
    if (frame < 0) return 0;
    return m_samples->samples[static_cast<std::size_t>(frame * Channels + channel)];
}

template <int Channels>
bool SampleVoice::Mix(std::span<float> stereo, double step, Gain gain) {
    const auto count = static_cast<std::int64_t>(m_samples->Frames());
    const double loop = static_cast<double>(count) - static_cast<double>(m_samples->loopStart);
    const auto frames = static_cast<float>(stereo.size() / 2);
    const Gain change{(gain.left - m_gain.left) / frames, (gain.right - m_gain.right) / frames};
    const double stepChange = (step - m_step) / frames;
    Gain now = m_gain;
    for (std::size_t i = 0; i < stereo.size(); i += 2) {
        // Taking off the loop's length keeps the fraction, so the pitch does not waver at the
        // seam: 100.3 becomes 40.3 for a loop from 40 to 100.
        if (m_frame >= static_cast<double>(count)) {
            if (!m_isLooping) return false;
            m_frame -= loop;
        }
        const auto frame = static_cast<std::int64_t>(m_frame);
        const auto part = static_cast<float>(m_frame - static_cast<double>(frame));
        float sound[Channels];
        // All four neighbours lie inside the samples, so they are read directly; Read with its
        // checks is needed only near the ends.
        if (frame > 0 && frame + 2 < count) {
            const std::int16_t* near = &m_samples->samples[static_cast<std::size_t>((frame - 1) * Channels)];
            for (int c = 0; c < Channels; ++c)
                sound[c] = Between(near[c], near[c + Channels], near[c + 2 * Channels], near[c + 3 * Channels], part);
        } else {
            for (int c = 0; c < Channels; ++c)
                sound[c] = Between(Read<Channels>(frame - 1, c), Read<Channels>(frame, c), Read<Channels>(frame + 1, c),
                                   Read<Channels>(frame + 2, c), part);
        }
        now.left += change.left;
        now.right += change.right;
        stereo[i] += sound[0] * now.left;
        // With one channel this is sound[0] again, so both sides get the same sample.
        stereo[i + 1] += sound[Channels - 1] * now.right;
        m_step += stepChange;
        m_frame += m_step;
    }
    return true;
}

// Moves on without mixing: the layer is not heard.
bool SampleVoice::Skip(double frames) {
    const auto count = static_cast<double>(m_samples->Frames());
    // With 100 frames and a loop from 40, position 230 is 130 past the end, which is two rounds of
    // 60 and 10 more: 50.
    m_frame += frames;
    if (m_frame < count) return true;
    m_frame -= count;
    m_frame = static_cast<double>(m_samples->loopStart) +
              std::fmod(m_frame, count - static_cast<double>(m_samples->loopStart));
    return m_isLooping;
}

bool SampleVoice::Mix(std::span<float> stereo, float pitch, Gain gain) {
    if (m_samples->samples.empty()) return false;
    // Frames of the sample for each frame of the mix: a rate of 24000 at pitch 1 gives 0.5.
    const double step = static_cast<double>(pitch) * m_samples->rate / SoundRate;
    gain = gain * ToFloat;
    if (std::exchange(m_isNew, false)) m_gain = gain, m_step = step; // no fade-in: attacks must stay sharp
    // Silent at both ends of the block, so only the position moves and the layer stays in time
    // with the others. A gain that is still falling has to be mixed.
    if (gain.IsSilent() && m_gain.IsSilent()) return Skip(step * static_cast<double>(stereo.size() / 2));
    const bool goesOn = m_samples->channels == 2 ? Mix<2>(stereo, step, gain) : Mix<1>(stereo, step, gain);
    m_gain = gain;
    m_step = step;
    return goesOn;
}

ScoreVoice::ScoreVoice(std::shared_ptr<const Score> score, Instruments instruments, bool isLooping)
    : m_score(std::move(score)), m_instruments(std::move(instruments)), m_isLooping(isLooping) {
    // Avoids allocating while mixing for up to 64 notes at once; more still work.
    m_playing.reserve(64);
}

// The volume: 1 between the beats, less after one.
float ScoreVoice::GiveWay() const {
    const double now = static_cast<double>(m_frame) / SoundRate;
    // Needs the beats in ascending order. With a depth of 0.4 and 0.2 s, 0.05 s after a beat the
    // volume is 1 - 0.4 * 0.75 = 0.7.
    const auto next = std::ranges::upper_bound(m_score->beats, now);
    if (next == m_score->beats.begin()) return 1;
    const auto since = static_cast<float>(now - *std::prev(next));
    return 1 - m_score->beatDepth * std::clamp(1 - since / m_score->beatSeconds, 0.0f, 1.0f);
}

void ScoreVoice::MixNotes(std::span<float> stereo) {
    const auto frames = static_cast<std::int64_t>(stereo.size() / 2);
    const auto play = [](Note& note, std::span<float> part) {
        // `left` goes below zero once the note's length has passed, and the fade runs from there:
        // with a fade of 1200 frames, -600 gives 0.5. At 0 the note is dropped, after its voice
        // has glided to silence.
        note.left -= static_cast<std::int64_t>(part.size() / 2);
        const float fade = std::clamp(1 + static_cast<float>(note.left) / static_cast<float>(note.fade), 0.0f, 1.0f);
        return note.voice.Mix(part, note.note->pitch, Gain{note.note->left, note.note->right} * fade) && fade > 0;
    };
    // Older notes go first: a new one is played for its part of the block as it is added and would
    // otherwise be played twice.
    std::erase_if(m_playing, [&](Note& note) { return !play(note, stereo); });
    for (; m_next < m_score->notes.size(); ++m_next) {
        const Score::Note& note = m_score->notes[m_next];
        // A note that is already due starts at the beginning of the block, not in the middle of
        // its sound.
        const std::int64_t after = std::max<std::int64_t>(0, ToFrames(note.at) - m_frame);
        if (after >= frames) break;
        const auto& instrument = m_instruments[static_cast<std::size_t>(note.sample)];
        const std::int64_t length = ToFrames(note.seconds);
        // A note of 3 s fades for 0.5 s. The pointer to it stays valid because m_score is held and
        // its notes are const.
        m_playing.push_back({SampleVoice(instrument, false), &note, length, std::max(ShortestFade, length / 6)});
        if (!play(m_playing.back(), stereo.subspan(static_cast<std::size_t>(after) * 2))) m_playing.pop_back();
    }
    m_frame += frames;
}

bool ScoreVoice::Mix(std::span<float> stereo, float, Gain gain) {
    // `stereo` may not be longer than a Block. The pitch is ignored.
    Block block{};
    const std::int64_t end = ToFrames(m_score->seconds);
    for (std::size_t done = 0; done < stereo.size();) {
        if (m_frame >= end && m_isLooping) {
            // Notes still playing ring on across the seam. Those that began before loopStart are
            // not started again.
            m_frame = ToFrames(m_score->loopStart);
            m_next = static_cast<std::size_t>(
                std::ranges::lower_bound(m_score->notes, m_score->loopStart, {}, &Score::Note::at) -
                m_score->notes.begin());
        }
        std::size_t part = stereo.size() - done;
        // Splits the block at the end of the score: with 100 frames left, 100 are mixed before the
        // jump and the rest after it. Without a loop the rest only lets the last notes fade.
        if (m_frame < end) part = std::min(part, static_cast<std::size_t>(end - m_frame) * 2);
        MixNotes(std::span(block).subspan(done, part));
        done += part;
    }
    // The notes have moved m_frame to the end of the block, which is where this gain is reached.
    gain = gain * GiveWay();
    if (std::exchange(m_isNew, false)) m_gain = gain;
    const auto frames = static_cast<float>(stereo.size() / 2);
    const Gain change{(gain.left - m_gain.left) / frames, (gain.right - m_gain.right) / frames};
    for (std::size_t i = 0; i < stereo.size(); i += 2) {
        stereo[i] += block[i] * (m_gain.left += change.left);
        stereo[i + 1] += block[i + 1] * (m_gain.right += change.right);
    }
    m_gain = gain;
    return m_isLooping || m_frame < end || !m_playing.empty();
}

} // namespace engine
