#pragma once
// How each superstar fights on a bike (assets/fights/styles.json).
#include "engine/core/Fields.h"

#include <string>
#include <vector>

struct FightStyle {
    std::vector<std::string> punches, kicks; // moves, one after the other
    float pause = 2;                         // seconds between punches: time to strike back
    std::string grid = "ready";              // while the cameras go round before the start
    std::string victory = "victory";         // after a race that it has won
    std::string defeat = "defeat";           // after one that it has lost
    FIELDS(punches, kicks, pause, grid, victory, defeat)
};
const FightStyle& FindFightStyle(const std::string& superstar); // an unknown one fights like the default
