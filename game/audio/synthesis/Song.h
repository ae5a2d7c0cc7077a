#pragma once
// Music as it is written down in assets/sounds/music: sections with their chords, and tracks that play patterns
// over them, one letter for each sixteenth:
//     x X o    a hit: normal, accented, soft; instruments with a pitch play the whole chord
//     1 to 7   a step of the scale, counted from the chord's root (or the key's); a to g the same an octave
//              higher, A to G an octave lower
//     - .      the note goes on; silence          spaces and | are there for the eye
#include "engine/audio/Sound.h"
#include "engine/core/Fields.h"

#include <functional>

struct SongTrack {
    std::string part, instrument; // tracks of one part are heard together
    float level = 1, pan = 0;     // -1 is left
    int octave = 0;
    bool isMelody = false; // its steps are counted from the key
    float length = 1;      // of its notes: 0.5 is short, 1.5 runs into the next
    int echo = 0;          // sixteenths later
    float echoLevel = 0.35f;
    engine::Table<std::string> bars; // by section; without an "A2" that section plays "A"
    FIELDS(part, instrument, level, pan, octave, isMelody, length, echo, echoLevel, bars)
};

struct Song {
    float tempo = 140; // beats a minute
    float swing = 0;   // how late every second sixteenth comes: 0.33 is a shuffle
    int key = 40;      // the first step's key: 40 is a low E
    std::string scale = "minor";
    engine::Table<std::string> sections; // the chord of each bar, as steps of the scale: "1 6 3 7"
    std::vector<std::string> form;       // the order of the sections
    std::string loopFrom;                // what comes before is heard once
    std::string beat = "kick";           // the other parts are quieter at its hits
    float beatDepth = 0.3f;
    std::vector<SongTrack> tracks;
    FIELDS(tempo, swing, key, scale, sections, form, loopFrom, beat, beatDepth, tracks)
};

// A score for each part. `keysOf` tells which keys an instrument has samples of; none for drums.
engine::Table<engine::Score> Arrange(const Song& song,
                                     const std::function<const std::vector<int>&(const std::string&)>& keysOf);
