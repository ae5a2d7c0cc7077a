#pragma once
// The traffic of a race: assets/VehicleScriptableDataDifficulty/Z_Dynamic_Obs_IDs/<id>.json. Checkpoints are counted
// from the track's start line, a lane in metres to the right of the middle as the race goes.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <vector>

NAMED_ENUM(DYNAMIC_OBSTACLS_TYPES, TEMPO, BUS, CAR, CAR_BLUE, CAR_RED, DELIVERY_TRUCK, TAXI, GRIX_TRUCK)

// What a vehicle does when a bike runs into it.
NAMED_ENUM(DYNAMIC_OBSTACLE_COLLISION_BEHAVE, NONE, DRIVE_STRIGHT, BRAKE_AND_DRIVE, DIVERT_TO_SIDEWALL_AND_STAY,
           REACHED_DISTINATION_POINT)

struct SpawnPointContainer { // one vehicle; offsets are in checkpoints from the trigger's, ahead or (below 0) behind
    DYNAMIC_OBSTACLS_TYPES m_obstacleVehiclesToSpawn = DYNAMIC_OBSTACLS_TYPES::TEMPO;
    bool m_isOppositDirection = false;
    int m_spawnPointOffsetFromTriggerCP = 0;
    int m_destinationPointOffsetFromTriggerCP = 0; // where it stops; 0: nowhere
    float m_spawnLaneOffsetFromCenter = 0;
    float m_delayOnSpawning = 0; // seconds
    DYNAMIC_OBSTACLE_COLLISION_BEHAVE m_collisionBehaviourType = DYNAMIC_OBSTACLE_COLLISION_BEHAVE::DRIVE_STRIGHT;
    FIELDS(m_obstacleVehiclesToSpawn, m_isOppositDirection, m_spawnPointOffsetFromTriggerCP,
           m_destinationPointOffsetFromTriggerCP, m_spawnLaneOffsetFromCenter, m_delayOnSpawning,
           m_collisionBehaviourType)
};

struct ObstacleVehicleTriggerPoint { // sends vehicles out when the player gets to a checkpoint
    int m_triggerPointCPIndex = 0;
    bool m_isRandomVehicleToSpawn = false; // any of the track's types
    std::vector<SpawnPointContainer> m_spawnPointContainer;
    FIELDS(m_triggerPointCPIndex, m_isRandomVehicleToSpawn, m_spawnPointContainer)
};

struct DynamicVehicleDataScriptableObject {
    std::vector<DYNAMIC_OBSTACLS_TYPES> m_allObstacleVehiclesForThisLevel; // one is made ahead for each
    std::vector<ObstacleVehicleTriggerPoint> m_triggerPointsContainer;
    FIELDS(m_allObstacleVehiclesForThisLevel, m_triggerPointsContainer)
};
