#pragma once
#include "game/progression/CharacterBadge.h"

// Badges mark what the player has gained but not looked at yet.
class BadgeSystem {
public:
    static BadgeSystem& Instance();
    CharacterBadge m_characterBadgeSystem;

    // Writes all badge counts into the server-side preferences. Call it when quitting, before these are uploaded.
    static void SaveAll();
};
