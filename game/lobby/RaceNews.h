#pragma once
// Race modes and tracks that the player's level has opened. Each is told once: a mode by the popup of its level, and
// what that has left out where the player chooses a race.
#include "RaceManager.h"

namespace RaceNews {

void MarkModeTold(int level);                                     // that all modes up to this level are known
void TellNext(const RaceManager::RaceList& races, bool isRanked); // on a screen of its own

} // namespace RaceNews
