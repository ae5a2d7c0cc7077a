#pragma once
#include "engine/core/Names.h"

NAMED_ENUM(eGameState, NONE = 0, Launch, Menu_1, Menu_2, Gameplay, MAX)
