#pragma once
// The backgrounds of menu screens.
#include "engine/core/Names.h"

NAMED_ENUM(eUiBgType, NONE = 0, DisableAll, BG_3D_1, BG_3D_2, BG_2D_1, LootBoxOpening, SuperstarUnlock,
           BG_2D_WITH_CHARACTER, BG_2D_2, MAX)
