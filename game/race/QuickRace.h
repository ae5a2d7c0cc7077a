#pragma once
// Straight onto a track: --race arena. One bike, the player's, and nobody else.
#include "engine/core/Template.h"

// The scene "QuickRace"; the track is that of the command line.
void DefineQuickRace();
