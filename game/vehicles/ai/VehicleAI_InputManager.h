#pragma once
// The AI driver of one bike: aims at a point two checkpoints ahead and steers there. It also steers the player's bike
// while that is under automatic control.
#include "VehicleAIObstacleCheck.h"
#include "VehicleAIPickUpCheck.h"
#include "engine/core/Component.h"
#include "game/vehicles/VehicleEnums.h"

class AllVehicleManager;
class CheckPoint;
class Vehicle;

class VehicleAI_InputManager : public engine::Component {
public:
    void AIInitialise();
    void UpdateLaneOffestOnCountDown();
    void AIInputFixedUpdate();
    void OnVehicleCollided(); // with one ahead: brakes for a moment
    bool IS_BREKE_PRESSED_STATE() const { return m_brekePressCountdown > 0; }

    engine::Ref<Vehicle> m_vehicle;
    engine::Ref<AllVehicleManager> m_allVehicleManager;
    float m_finalHorizonatlValue = 0, m_finalVerticleValue = 0, m_velocityLimiter = 0; // results
    PATH_FOLLOW_TYPE m_pathFollow = PATH_FOLLOW_TYPE::eFollowDrivePoint;
    float m_distanceLimit = 4; // metres off the racing line that a bike may keep, so that bikes abreast stay so
    float m_maxLimit = 0.05f, m_minLimit = 0; // where a turn begins and ends: sideways part of the way to the aim
    float m_turnMultiplier = 2;
    float m_roadOffsetToFollow = 8; // metres from the middle, when it keeps to one side
    float m_roadOffsetValue = 5;    // margin to the road's edge then
    float m_collisionSideSign = 0;  // the side of a bike that it touches
    float m_brekePressCountdown = 0;

private:
    PATH_FOLLOW_TYPE ChoosePath();
    engine::Vec3 GetDrivePoint();
    engine::Vec3 GetPathPoint(PATH_FOLLOW_TYPE path);
    engine::Vec3 GetTutorialPoint() const;
    void Steer(float dotRight);
    float KeepOffTarget(float steering) const;

    std::optional<VehicleAIObstacleCheck> m_aiObstacleCheck;
    std::optional<VehicleAIPickUpCheck> m_aiPickUpCheck;

    TURN m_currentTurn = TURN::eNONE;
    float m_collisionTimer = 0;
};
