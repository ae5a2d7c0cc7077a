#pragma once
#include "game/progression/CharacterBadge.h"

class BadgeSystem {
public:
    static BadgeSystem& Instance();
    CharacterBadge m_characterBadgeSystem;

    // Every badge count goes into the server-side preferences: when quitting, before these are uploaded.
    static void SaveAll();
};
