#pragma once
// The animation with which the player's bike comes back onto the track.
#include "VehicleFunction.h"

class VehicleRespawn : public VehicleFunction {
public:
    void RespawnAnimationStart() {}
    void RespawnAnimComplete() {}
};
