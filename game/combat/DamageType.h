#pragma once
#include "engine/core/Names.h"

NAMED_ENUM(Damage_Type, Punch, Kick, Ability)
