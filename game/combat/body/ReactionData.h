#pragma once
// What the body of an ability's victim does.
#include "MoveRelatedIKData.h"

#include <string>

namespace Vask_Combat {

struct ReactionData {
    std::string reactionTriggerStr{}; // its move
    MoveRelatedIKData currentMoveIKData{};
};

} // namespace Vask_Combat
