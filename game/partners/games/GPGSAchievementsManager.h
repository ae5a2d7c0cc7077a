#pragma once
// The game's achievements, as the platform's game services know them.
#include "engine/core/Names.h"

NAMED_ENUM(ACHIEVEMENT_ID, EXECUTE_ANY_ABILITY_50_TIMES_IN_ANY_MODE, LEVEL_UP_ANY_SUPERSTAR,
           COMPLETE_50_RACES_IN_TOP_3_PLACES_IN_ANY_MODE, COMPLETE_50_RACES_IN_TOP_2_PLACES_IN_ANY_MODE,
           COMPLETE_50_RACES_IN_TOP_1_PLACES_IN_ANY_MODE)

struct GPGSAchievementsManager {
    static void UpdateAchievements(ACHIEVEMENT_ID achId, int incrementSteps);
    static void ReportScores(); // the player's trophies and wins, for the leaderboards
};
