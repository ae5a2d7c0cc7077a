#pragma once
// All that assets/sounds holds: the events, and the recipes by which their samples are made. What has been made
// is kept in the player's data folder.
#include "engine/audio/Sound.h"
#include "synthesis/Recipe.h"
#include "synthesis/Song.h"

class SoundLibrary {
public:
    SoundLibrary(); // reads it all
    static SoundLibrary& Get();
    void Register(); // gives it all to the engine, once a run

    // A recipe ("kick"), a variant of one ("punch2"), an instrument's key ("lead@60") or a line ("say: Final lap!").
    engine::SoundSamples Make(const std::string& name) const;
    engine::SoundSamples ReadOrMake(const std::string& name) const;

    engine::Table<engine::SoundEvent> m_events;
    engine::Table<engine::Score> m_scores; // "racingBrawl/drums"

private:
    struct Order { // what to make for a name
        Recipe recipe;
        float note = 1;
    };
    Order Find(const std::string& name) const;
    float LongestOf(const engine::SoundEvent& event) const;
    void AddSong(const std::string& name);
    bool ForgetOldSounds() const; // true if another build had made them

    engine::Table<Recipe> m_recipes;
    std::string m_folder; // keeps the samples that have been made
};
