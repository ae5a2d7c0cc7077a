/*
 * Turns a written song into one score for each part. The sections are taken in the order of the
 * form: their chords are read first, then each track lays its pattern over them, and each letter
 * becomes one or more notes with a sample, a pitch and a volume for both sides. Sorting, lengths
 * and beats come last, because tracks and echoes add their notes out of order and the beat's part
 * is known only after its track has played.
 */
#include "Song.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <sstream>

using engine::Score;
using engine::Table;

namespace {

constexpr int StepsABar = 16;

const std::vector<int>& Scale(const std::string& name) {
    static const std::map<std::string, std::vector<int>> scales{{"minor", {0, 2, 3, 5, 7, 8, 10}},
                                                                {"major", {0, 2, 4, 5, 7, 9, 11}},
                                                                {"dorian", {0, 2, 3, 5, 7, 9, 10}},
                                                                {"phrygian", {0, 1, 3, 5, 7, 8, 10}},
                                                                {"harmonic", {0, 2, 3, 5, 7, 8, 11}}};
    // Throws if the song names a scale that is not in the list.
    return scales.at(name);
}

// What a letter says; the chord for x, X and o.
struct Letter {
    std::vector<int> steps; // from 0
    float force = 0;
};

Letter Read(char letter) {
    if (letter == 'x') return {{0, 2, 4}, 0.8f};
    if (letter == 'X') return {{0, 2, 4}, 1};
    if (letter == 'o') return {{0, 2, 4}, 0.5f};
    if (letter >= '1' && letter <= '7') return {{letter - '1'}, 0.9f};
    // All the scales above have seven steps, so 7 more is an octave up: 'a' gives 7, and below,
    // 'A' gives -7.
    if (letter >= 'a' && letter <= 'g') return {{letter - 'a' + 7}, 0.9f};
    if (letter >= 'A' && letter <= 'G') return {{letter - 'A' - 7}, 0.9f};
    throw std::runtime_error(std::string("a pattern cannot have the letter ") + letter);
}

// The entry of "chorus2", or else that of "chorus".
const std::string* Find(const Table<std::string>& table, std::string section) {
    // Takes digits off the end one at a time: "chorus12", "chorus1", "chorus". Null if none of
    // them is there.
    const std::string* found = table.Find(section);
    while (!found && !section.empty() && std::isdigit(section.back())) section.pop_back(), found = table.Find(section);
    return found;
}

// Good for one call of Arrange, which moves the scores out. It keeps references to the song and to
// `keysOf`, so both must outlive it.
class Arranger {
public:
    Arranger(const Song& song, const std::function<const std::vector<int>&(const std::string&)>& keysOf)
        : m_song(song), m_keysOf(keysOf), m_scale(Scale(song.scale)), m_stepSeconds(15.0 / song.tempo) {}

    Table<Score> Arrange() {
        double bar = 0, loopBar = -1;
        for (const std::string& section : m_song.form) {
            // Only the first time that the section comes up counts; later repeats do not move the
            // loop.
            if (section == m_song.loopFrom && loopBar < 0) loopBar = bar;
            const std::string* bars = Find(m_song.sections, section);
            if (!bars) throw std::runtime_error("there is no section called " + section);
            std::istringstream chords(*bars);
            // The number of chords is also the section's length in bars: "1 6 3 7" makes four.
            m_chords.assign(std::istream_iterator<int>(chords), {});
            for (const SongTrack& track : m_song.tracks) Play(track, section, bar);
            bar += static_cast<double>(m_chords.size());
        }
        std::ranges::sort(m_beats);
        for (auto& [part, score] : m_parts) {
            // Stable, so that notes of the same moment stay in the order of the tracks.
            std::ranges::stable_sort(score.notes, {}, &Score::Note::at);
            // All parts get the same length and loop start, whatever they play, so that they stay
            // together. Without a section to loop from, the loop starts at 0.
            score.seconds = bar * StepsABar * m_stepSeconds;
            score.loopStart = std::max(loopBar, 0.0) * StepsABar * m_stepSeconds;
            // The part with the beat itself gets no beats, or it would be lowered by its own hits.
            if (part != m_beatPart) score.beats = m_beats, score.beatDepth = m_song.beatDepth;
        }
        return std::move(m_parts);
    }

private:
    void Play(const SongTrack& track, const std::string& section, double bar) {
        const std::string* bars = Find(track.bars, section);
        // A track that has nothing written for a section rests there.
        if (!bars) return;
        std::string letters;
        std::ranges::copy_if(*bars, std::back_inserter(letters),
                             [](char letter) { return letter != ' ' && letter != '|'; });
        // An empty pattern must stop here, as its size is a divisor below.
        if (letters.empty() || letters.size() % StepsABar != 0)
            throw std::runtime_error(track.instrument + " in section " + section + " does not have 16 letters a bar");
        // The chords decide how long to play: one bar of letters is repeated over four chords, and
        // letters beyond the last chord are not heard.
        const std::size_t count = m_chords.size() * StepsABar;
        for (std::size_t step = 0; step < count; ++step) {
            const char letter = letters[step % letters.size()];
            // Dashes after a note have been counted into its length already; one that follows a
            // silence does nothing.
            if (letter == '.' || letter == '-') continue;
            // "x---" lasts 4 steps. The search goes on into the repeated pattern, but not beyond
            // the section.
            std::size_t end = step + 1;
            while (end < count && letters[end % letters.size()] == '-') ++end;
            // A held note keeps the chord of the bar in which it began. For a melody, 1 leaves the
            // steps as they are.
            const int chord = track.isMelody ? 1 : m_chords[step / StepsABar];
            PlayLetter(track, Read(letter), chord, bar * StepsABar + static_cast<double>(step),
                       static_cast<double>(end - step));
        }
    }

    // `step` is counted from the start of the song, `steps` is how long the letter is held.
    void PlayLetter(const SongTrack& track, const Letter& letter, int chord, double step, double steps) {
        const bool isOffBeat = std::fmod(step, 2) == 1;
        const double at = (step + (isOffBeat ? m_song.swing : 0)) * m_stepSeconds;
        const std::vector<int>& keys = m_keysOf(track.instrument);
        const float force = track.level * letter.force * (std::fmod(step, 4) == 0 ? 1 : 0.92f);
        // Without keys there is one hit at its own pitch, whatever the letter's steps, and dashes
        // do not change its length.
        if (keys.empty()) {
            if (track.instrument == m_song.beat) m_beats.push_back(at), m_beatPart = track.part;
            return Add(track, track.instrument, 1, at, 20, force);
        }
        for (const int tone : letter.steps) {
            // In a minor scale, tone 4 over chord 6 is place 9: one octave and index 2, so 12 + 3
            // = 15 keys above the lowest. In a chord that is folded back to 3.
            const int place = tone + chord - 1, size = static_cast<int>(m_scale.size());
            // Rounds down, not towards zero: place -5 is octave -1 and index 2, where a plain
            // division would give a negative index.
            const int octave = static_cast<int>(std::floor(static_cast<float>(place) / static_cast<float>(size)));
            const int lowest = m_song.key + 12 * track.octave;
            int key = lowest + 12 * octave + m_scale[static_cast<std::size_t>(place - octave * size)];
            // The tones of a chord stay within one octave, so that they move little from chord to chord.
            if (letter.steps.size() > 1) key = lowest + (key - lowest) % 12;
            // The nearest sample is played faster or slower: with samples at 40 and 52, key 47
            // takes 52 at 2^(-5/12), about 0.75.
            const int near = *std::ranges::min_element(keys, {}, [key](int known) { return std::abs(known - key); });
            // Three tones at 0.6 have about the power of a single one: 3 * 0.36 = 1.08.
            const float share = letter.steps.size() > 1 ? 0.6f : 1;
            Add(track, track.instrument + "@" + std::to_string(near), std::exp2(static_cast<float>(key - near) / 12),
                at, steps * m_stepSeconds * track.length, force * share);
        }
    }

    void Add(const SongTrack& track, const std::string& sample, float pitch, double at, double seconds, float force) {
        Score& score = m_parts[track.part];
        const auto known = std::ranges::find(score.samples, sample);
        // For a new sample this is the size before it is added, which becomes its index. It must
        // be worked out first, as push_back makes `known` invalid.
        Score::Note note{at, seconds, static_cast<int>(known - score.samples.begin()), pitch, 0, 0};
        if (known == score.samples.end()) score.samples.push_back(sample);
        // Pan -1..1 becomes 0 to 90 degrees, so the power of both sides together stays the same.
        // The centre gives 1 on each side, the far left 1.41 and 0.
        const float angle = (track.pan + 1) * 0.785398f;
        note.left = force * std::cos(angle) * 1.41421f;
        note.right = force * std::sin(angle) * 1.41421f;
        score.notes.push_back(note);
        for (int i = 1; track.echo > 0 && i <= 3; ++i) { // to the other side each time
            note.at += track.echo * m_stepSeconds;
            std::swap(note.left, note.right);
            note.left *= track.echoLevel;
            note.right *= track.echoLevel;
            score.notes.push_back(note);
        }
    }

    const Song& m_song;
    const std::function<const std::vector<int>&(const std::string&)>& m_keysOf;
    const std::vector<int>& m_scale;
    // A beat of 60 / tempo seconds has four steps: 0.107 s at 140.
    double m_stepSeconds;
    std::vector<int> m_chords; // of the section
    std::vector<double> m_beats;
    std::string m_beatPart;
    Table<Score> m_parts;
};

} // namespace

Table<Score> Arrange(const Song& song, const std::function<const std::vector<int>&(const std::string&)>& keysOf) {
    return Arranger(song, keysOf).Arrange();
}
