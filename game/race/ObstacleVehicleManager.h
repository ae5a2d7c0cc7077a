#pragma once
// The traffic on a track.
#include "engine/core/Component.h"

class AllVehicleManager;
class VehicleUpdater;

class ObstacleVehicleManager : public engine::Component {
public:
    void Initialize(AllVehicleManager&) {} // its set: m_sceneData->m_dynamicVehicleObstacleData, none = no traffic
    bool VehicleRespawnCollisionCheck(const VehicleUpdater&) const {
        return false;
    } // true while one is in the bike's way
};
