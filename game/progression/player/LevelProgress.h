#pragma once
// The player's way to the next level.
#include <string>

struct PlayerProgressionData;

struct LevelProgress {
    int experience = 0;
    int start = 0, end = 0; // experience at which the level begins and ends; 0 while the table is not there

    static LevelProgress Get();
    float GetFill() const;     // of this level, 0..1
    std::string Write() const; // 250/1000
};

const PlayerProgressionData& GetPlayerLevels(); // empty until the files are in
