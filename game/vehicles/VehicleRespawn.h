#pragma once
// Shows how the player's bike comes back onto the track: its model rides, jumps or slides up to the place where the
// bike already is.
#include "VehicleFunction.h"

namespace engine {
struct Part;
}

class VehicleRespawn : public VehicleFunction {
public:
    void FixedUpdate() override;
    void RespawnAnimationStart();
    void RespawnAnimComplete();

private:
    int m_steps = 0;
};

// The animator on a bike's template, and the object below it that the bike's model follows.
void AddRespawnAnimation(engine::Part& bike);
