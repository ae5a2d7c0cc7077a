#pragma once
#include "engine/core/Fields.h"

// The player has reached a new level; the milestone is the one to claim.
struct LevelUp {
    int old_user_level = 0;
    int new_user_level = 0;
    int old_milestone_level = 0;
    int new_milestone_level = 0;
    FIELDS(old_user_level, new_user_level, old_milestone_level, new_milestone_level)
};
