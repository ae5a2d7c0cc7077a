#pragma once
#include "game/progression/CharacterBadge.h"

class BadgeSystem {
public:
    static BadgeSystem& Instance();
    CharacterBadge m_characterBadgeSystem;

    // Writes all badge counts into the server-side preferences. Call it when quitting, before these are uploaded.
    static void SaveAll();
};
