#pragma once
// What sounds are made of: samples, scores, and the events that play them.
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/core/Table.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

constexpr int SoundRate = 48000; // frames a second of the mix; samples may have fewer

struct SoundSamples { // one channel, or two interleaved
    int rate = SoundRate, channels = 1;
    std::vector<std::int16_t> samples;
    std::size_t loopStart = 0; // in frames: a loop may have a beginning that is heard once
    std::size_t Frames() const { return samples.size() / static_cast<std::size_t>(channels); }
    double Seconds() const { return static_cast<double>(Frames()) / rate; }
};

// Music as notes, each a sample at some pitch: minutes of it need little memory, and the parts of a score stay in time.
struct Score {
    struct Note {
        double at = 0, seconds = 0; // fades out after `seconds`
        int sample = 0;             // in Score::samples
        float pitch = 1, left = 1, right = 1;
    };
    std::vector<std::string> samples;
    std::vector<Note> notes; // in order of time
    double seconds = 0, loopStart = 0;
    // The volume dips at the beats, given in seconds: what makes music pump.
    std::vector<double> beats;
    float beatDepth = 0, beatSeconds = 0.2f;
};

// Sounds of an event that are heard together; with parameters they make engines and adaptive music.
struct SoundLayer {
    std::vector<std::string> samples; // names of samples or scores; one is chosen at random
    float volume = 1, pitch = 1;
    Table<Curve> volumeBy, pitchBy; // factors by a parameter's value
    FIELDS(samples, volume, pitch, volumeBy, pitchBy)
};

struct SoundParameter {
    float value = 0; // at the start
    float speed = 0; // how much it moves a second; 0 = at once
    FIELDS(value, speed)
};

struct SoundEvent {
    std::string bus = "bus:/SFX_Master";
    std::string bank;                 // found only while it is loaded; empty = always
    std::vector<std::string> samples; // the one layer of a simple sound
    std::vector<SoundLayer> layers;
    bool isLooping = false;
    float volume = 1, pitch = 1;
    float pitchSpread = 0; // 0.05 = up to 5 % higher or lower
    float reverb = 0;      // how much is sent to the reverb
    float fadeIn = 0, fadeOut = 0.05f;
    bool is3D = false; // heard where it is placed; without a place all around
    float nearDistance = 6, farDistance = 90;
    Table<SoundParameter> parameters;
    Table<Curve> volumeBy, pitchBy, dopplerBy;
    Table<float> endsAt; // fades out by itself once a parameter gets there
    Table<float> ducks;  // buses that it lowers while it plays: path -> factor
    float patience = 0;  // seconds it may wait for samples that are still being made; loops always wait
    float seconds = 1;   // how long it counts as playing where its samples are missing
    FIELDS(bus, bank, samples, layers, isLooping, volume, pitch, pitchSpread, reverb, fadeIn, fadeOut, is3D,
           nearDistance, farDistance, parameters, volumeBy, pitchBy, dopplerBy, endsAt, ducks, patience, seconds)
};

} // namespace engine
