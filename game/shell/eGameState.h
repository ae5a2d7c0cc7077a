#pragma once
#include "engine/core/Names.h"

// Menu_1 is the main menu, Menu_2 the screens after a race.
NAMED_ENUM(eGameState, NONE = 0, Launch, Menu_1, Menu_2, Gameplay, MAX)
