#pragma once
// Makes samples from recipes.
#include "Recipe.h"
#include "engine/audio/Sound.h"

// The same name always gives the same sound; other names give variants of it.
engine::SoundSamples MakeSound(const Recipe& recipe, const std::string& name, float note = 1);
float NoteFrequency(int key); // 69 is the A of 440 Hz
double SecondsOf(const Recipe& recipe);
