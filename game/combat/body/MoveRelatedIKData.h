#pragma once
// Which limbs a move may use, and the size classes of riders.
#include "engine/core/Names.h"

namespace Vask_Combat {

NAMED_ENUM(LimbsInUse, Left, Right, Both, None)
NAMED_ENUM(CharacterSize, ExtraLarge, Large, Medium, Small)

struct MoveRelatedIKData {
    bool useIK = true, ignoreBody = false;
    LimbsInUse handsInUse = LimbsInUse::Both, shouldersInUse = LimbsInUse::Both;
    LimbsInUse footsInUse = LimbsInUse::Both, thighsInUse = LimbsInUse::Both;
};

} // namespace Vask_Combat
