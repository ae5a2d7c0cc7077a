#pragma once
#include "Theme.h"

namespace engine {

// Reads one line of an icon in the theme's file, several pieces for some kinds; x right, y down, -1..1:
//   poly x y x y x y ...          convex
//   bar left top right bottom [radius]
//   round x y radius
//   ring x y inner outer [from to]    degrees, 0 = up, clockwise
//   star x y inner outer points
//   line width x y x y ...        with round ends
// Throws with what is wrong.
void AddIconPieces(const std::string& line, IconShape& shape);

} // namespace engine
