#pragma once
// Builds a track's scene from its data file: road, kerbs, walls, ramps, checkpoints with their racing line, and
// everything that is only looked at.
#include "TrackLine.h"
#include "engine/core/Template.h"

engine::Part MakeTrack(const std::string& name, const TrackLayout& layout);
// Every file of assets/tracks becomes the scene of its name.
void DefineTracks();

// Metres to the right of the middle at each of `count` places of equal distance along the line: the smoothest way
// round that stays `margin` away from the road's edges.
std::vector<float> FindRacingLine(const TrackLine& line, int count, float margin);
