#pragma once
// The traffic on a track.
#include "engine/core/Component.h"

class VehicleUpdater;

class ObstacleVehicleManager : public engine::Component {
public:
    bool VehicleRespawnCollisionCheck(const VehicleUpdater&) const {
        return false;
    } // true while one is in the bike's way
};
