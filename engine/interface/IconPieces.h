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
//   tone number                   of the pieces after it: -1 is ink, 0 their colour, 1 white
//   colour name                   of the pieces after it, whatever colour the icon is given; none = the icon's again
// The brush is what the lines before have set. Throws with what is wrong.
void AddIconPieces(const std::string& line, IconShape& shape, IconPiece& brush);

} // namespace engine
