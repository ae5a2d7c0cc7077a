#pragma once
// All boards of a track in one picture, so that a region's boards are one batch: fields of 512 x 128, two in a row.
#include "engine/graphics/Picture.h"

struct TrackLook;

namespace TrackSigns {

// The title has the first row for itself; behind it come the look's boards.
enum Field { Title = 0, FirstBoard = 2, BoardCount = 6, Right = 8, Left = 9, Finish = 10 };

engine::PictureRef Make(const TrackLook& look, const std::string& title); // none without a window

} // namespace TrackSigns
