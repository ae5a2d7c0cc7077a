#pragma once
// Steps towards the achievements of the platform's game services. On a machine without such a service they are kept
// with the player's preferences.
#include "engine/core/Names.h"

NAMED_ENUM(ACHIEVEMENT_ID, EXECUTE_ANY_ABILITY_50_TIMES_IN_ANY_MODE, LEVEL_UP_ANY_SUPERSTAR,
           COMPLETE_50_RACES_IN_TOP_3_PLACES_IN_ANY_MODE, COMPLETE_50_RACES_IN_TOP_2_PLACES_IN_ANY_MODE,
           COMPLETE_50_RACES_IN_TOP_1_PLACES_IN_ANY_MODE)

class GPGSAchievementsManager {
public:
    static void UpdateAchievements(ACHIEVEMENT_ID achId, int incrementSteps);
    static int GetSteps(ACHIEVEMENT_ID achId);
};
