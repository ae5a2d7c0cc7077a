#pragma once
// All checkpoints of a track, in track order.
#include "engine/core/Component.h"
#include "engine/core/Transform.h"

#include <vector>

class AllVehicleManager;
class CheckPoint;
class TrackLine;

// Where something stands on the road.
struct RoadPlace {
    CheckPoint* checkPoint = nullptr; // that it stands on
    engine::Pose pose;                // on the surface, facing the way of the race
};

class CheckPointParent : public engine::Component {
public:
    std::vector<engine::Ref<CheckPoint>> m_checkPointsList;
    std::shared_ptr<const TrackLine> m_line; // along which they lie

    // Once a race: prepares every checkpoint and chooses the manager's start and finish by its scene parameters.
    void Initialise(AllVehicleManager& manager);
    void ReverseTrack();
    // A place as files give it: metres along the road and to the right of its middle, in the track's own direction.
    RoadPlace GetPlace(float along, float right) const;
    bool IsRampForCP(CheckPoint& cp) const; // on it or on a neighbour
};
