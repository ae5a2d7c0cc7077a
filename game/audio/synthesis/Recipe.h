#pragma once
// How a sound is made: tones that are added up, and what is done to their sum. Times in seconds, pitches and
// cutoffs in Hz; the pitches of an instrument are factors of the note that it plays.
#include "engine/core/Fields.h"

#include <string>
#include <vector>

struct Tone {
    std::string wave = "sine"; // sine, triangle, saw, square, noise, modes, string, crowd, engine or speech
    float level = 1;
    float at = 0, attack = 0.001f, hold = 0, decay = 0.3f; // decay: until it is 60 dB quieter
    float pitch = 1, pitchTo = 0, glide = 0.05f;           // glides to `pitchTo` if that is given
    int voices = 1;
    float detune = 0;                   // of the voices, in cents
    float vibrato = 0, vibratoRate = 5; // in cents
    float fm = 0, fmRatio = 1, fmDecay = 0.3f;
    std::vector<float> ratios; // modes: partials; string: strings; crowd: formants; engine: when in a cycle it fires
    float damping = 0.3f;      // how much sooner the highs of modes and strings die away
    float drive = 0;           // overdrive
    float low = 0, lowTo = 0, lowGlide = 0.1f, resonance = 0.7f; // low-pass cutoff
    float high = 0;                                              // high-pass cutoff
    float wobble = 0, wobbleRate = 5;
    int repeats = 1;
    float every = 0.1f, scatter = 0; // how irregular: 1 = anywhere between two
    float fade = 1;                  // level from one repeat to the next
    std::string text;                // speech
    FIELDS(wave, level, at, attack, hold, decay, pitch, pitchTo, glide, voices, detune, vibrato, vibratoRate, fm,
           fmRatio, fmDecay, ratios, damping, drive, low, lowTo, lowGlide, resonance, high, wobble, wobbleRate, repeats,
           every, scatter, fade, text)
};

struct Recipe {
    std::vector<Tone> tones;
    float drive = 0, low = 0, high = 0;
    float echo = 0, echoLevel = 0.3f; // seconds
    float loudness = -15;             // dB, see Loudness.h
    float loop = 0;                   // seconds over which the end blends into the beginning
    float seconds = 0;                // cuts it there; 0 = until it has died away
    float spread = 0;                 // how much the variants of one recipe differ: punch1, punch2, ...
    bool isWide = false;              // left and right differ
    int rate = 48000;
    std::vector<int> notes; // an instrument: the keys that get a sample of their own
    FIELDS(tones, drive, low, high, echo, echoLevel, loudness, loop, seconds, spread, isWide, rate, notes)
};
