#pragma once
// Announces race modes and tracks that the player's level has unlocked, each once: modes in the popup of a new level,
// all others where the player chooses a race.
#include "RaceManager.h"

namespace RaceNews {

void MarkModeTold(int level);                                     // all modes up to this player level
void TellNext(const RaceManager::RaceList& races, bool isRanked); // opens a screen if there is news

} // namespace RaceNews
