#pragma once
// The menus' stage: a workshop at the race track, with the desert evening behind its window. The camera looks
// along z at the round stage in the middle.
#include "engine/core/Template.h"

// Parts below it: "Room" with all that stands around, "Stage" to put a bike and its rider on, and "View" outside.
engine::Part& AddHall(engine::Part& parent);
inline constexpr float HallStageHeight = 0.16f;
