#pragma once
// The solid side of ramps: those of tracks, and one that sets put anywhere.
#include "engine/core/Template.h"

struct RampShape;
struct TrackRampData;

void AddRampBody(engine::Part& part, const RampShape& shape, const TrackRampData& ramp);
engine::Part MakeMovableRamp();
