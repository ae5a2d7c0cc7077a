#pragma once
// Something on the track that bikes run into.
#include "ObstacleScriptableObject.h"
#include "SO_ObstacleInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Life.h"

class ObstacleVehicleMovement;
class Vehicle;
namespace engine {
class SoundEmitter;
}

class Obstacle : public engine::Component {
public:
    OBSTACLE_TYPE m_obstacleGroupType = OBSTACLE_TYPE::eNONBREAKABLE_STATIC;
    OBSTACLE_TYPE_OBJECT m_obstacleObjectType = OBSTACLE_TYPE_OBJECT::eNONE;
    engine::Maybe<engine::SoundEmitter> hitObstacleEventEmitter;
    float m_actualDiameter = 1;                      // metres
    SO_ObstacleInfo::ObstacleValues inGameObsValues; // where it stands at present
    virtual void OnBikeHit(Vehicle&) {}
    virtual void OnDynamicVehicleHit(ObstacleVehicleMovement&) {}
    virtual void ResetObstacle() {} // whole again, for its next place
};
