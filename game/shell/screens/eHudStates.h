#pragma once
// Which parts of the menu's top bar a screen shows, and which of its buttons may be pressed.
#include "engine/core/Names.h"

NAMED_ENUM(eHudStates, NONE = -1, HUD_DISABLE, HUD_FULL, HUD_FULL_NO_BACK, HUD_ONLY_STORE, HUD_X, HUD_Y, HUD_Z,
           HUD_BACK_NAME_STORE, HUD_BACK_NAME_CAMPAIGN_ENRGY_STORE, MAX)

NAMED_ENUM(eHudClickStates, NONE = -1, ALL_BUTTON_CLICK, ALL_BUTTON_NO_CLICK, ONLY_BACK_BUTTON_CLICK, MAX)
