#pragma once
// The player's progress to the next level.
#include <string>

struct PlayerProgressionData;

struct LevelProgress {
    int experience = 0;
    int start = 0, end = 0; // experience at which the level begins and ends; 0 while the levels are not loaded

    static LevelProgress Get();
    // Of this level alone: 0..1, and as text, "250/1000".
    float GetFill() const;
    std::string Write() const;
};

const PlayerProgressionData& GetPlayerLevels(); // empty until the static files are loaded
