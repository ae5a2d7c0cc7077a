#pragma once
// All checkpoints of a track, in track order.
#include "engine/core/Component.h"

#include <vector>

class AllVehicleManager;
class CheckPoint;

class CheckPointParent : public engine::Component {
public:
    std::vector<engine::Ref<CheckPoint>> m_checkPointsList;

    // Once a race: prepares every checkpoint and chooses the manager's start and finish by its scene parameters.
    void Initialise(AllVehicleManager& manager);
    void ReverseTrack();
    bool IsRampForCP(CheckPoint& cp) const; // on it or on a neighbour
};
