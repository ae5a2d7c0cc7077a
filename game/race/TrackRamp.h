#pragma once
// A ramp on the road: a solid slope with a trigger volume above it.
#include "engine/core/Component.h"

class TrackRamp : public engine::Component {};
