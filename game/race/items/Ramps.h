#pragma once
// The physics of ramps: those that belong to tracks, and a movable one for obstacle sets.
#include "engine/core/Template.h"

struct RampShape;
struct TrackRampData;

void AddRampBody(engine::Part& part, const RampShape& shape, const TrackRampData& ramp);
engine::Part MakeMovableRamp();
