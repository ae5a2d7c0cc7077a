#pragma once
#include "TrackLine.h"

// Metres to the right of the middle at each of `count` places of equal distance along the line: the smoothest way
// round that stays `margin` away from the road's edges and from islands.
std::vector<float> FindRacingLine(const TrackLine& line, int count, float margin,
                                  const std::vector<TrackIsland>& islands = {});
