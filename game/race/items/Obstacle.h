#pragma once
// Something on the track that bikes run into.
#include "ObstacleScriptableObject.h"
#include "SO_ObstacleInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Life.h"

class Vehicle;
enum class eVFXName : int;
namespace engine {
class SoundEmitter;
}

class Obstacle : public engine::Component {
public:
    OBSTACLE_TYPE m_obstacleGroupType = OBSTACLE_TYPE::eNONBREAKABLE_STATIC;
    OBSTACLE_TYPE_OBJECT m_obstacleObjectType = OBSTACLE_TYPE_OBJECT::eNONE;
    SO_ObstacleInfo::ObstacleValues inGameObsValues; // where it stands at present
    engine::Maybe<engine::SoundEmitter> hitObstacleEventEmitter;
    float m_actualDiameter = 1; // metres that it takes of the road's width

    static constexpr float HitForce = 0.25f; // of the speed of what hits it
    virtual void OnBikeHit(Vehicle&) {}
    virtual void OnDynamicVehicleHit(engine::Vec3 /*velocity*/) {} // traffic drives into it
    virtual void ResetObstacle() {}                                // whole again, for its next place

protected:
    static void ShowHit(const Vehicle& bike, eVFXName effect); // near the player only
    static void StandFirm(Vehicle& bike);                      // wears the bike out
};
