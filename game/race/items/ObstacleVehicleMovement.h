#pragma once
// Drives one vehicle of the traffic: along its lane, with the race or against it, until it gets where it wants, finds
// something standing in its lane, or the player has left it behind.
#include "DynamicVehicleDataScriptableObject.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/physics/Contact.h"
#include "game/vehicles/VehicleEnums.h"

class AllVehicleManager;
class CheckPoint;
class ObstacleNonBreakableDynamic;
class ObstacleVehicleManager;
namespace engine {
class Body;
class SoundEmitter;
class Wheel;
} // namespace engine

CheckPoint& Along(CheckPoint& checkPoint, int steps); // below 0: back

class ObstacleVehicleMovement : public engine::Component, public engine::ContactListener {
public:
    // ---- What kind it is.
    DYNAMIC_OBSTACLS_TYPES m_obstacleVehicleType = DYNAMIC_OBSTACLS_TYPES::TEMPO;
    engine::Ref<ObstacleNonBreakableDynamic> m_obsDynamicVehicle; // its side for bikes
    engine::Ref<engine::Body> m_rigidBody;
    std::vector<engine::Ref<engine::Wheel>> m_driveWheels, m_turnWheels;
    engine::Ref<engine::SoundEmitter> m_horn;
    engine::Ref<engine::Object> m_brakeLights, m_nightLights;
    int m_resetCPOffsetFromPlayer = 4; // checkpoints behind the player at which it goes
    float m_brakeDuration = 1.2f;      // seconds, after a hit
    float m_steerAngle = 1.2f;         // degrees at an input of 1; in turns it is up to m_turnInputMultiplier
    float m_steerLerpSpeed = 0.2f;
    float m_turnInputMultiplier = 10;
    float m_forwardForce = 900;               // of each drive wheel
    float m_maxSpeed = 25;                    // metres a second
    float m_maxLimit = 0.05f, m_minLimit = 0; // how far aside its aim is when a turn begins and ends

    // ---- Its way.
    engine::Ref<CheckPoint> m_currentCheckPoint, m_destinationCheckPoint;

    void Initialize(ObstacleVehicleManager& manager, AllVehicleManager& race, CheckPoint& start,
                    const SpawnPointContainer& container);
    void UpdateVehicleMovement();
    void ResetOnDisable(); // it rests in the pool
    void Pause(bool isPaused);
    float CURRENT_SPEED() const { return m_velocityMagnitude; }

    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnTriggerEnter(const engine::Contact& contact) override;

private:
    void List(CheckPoint* checkPoint);
    CheckPoint& Ahead(int steps) const;
    engine::Vec3 LanePoint(const CheckPoint& checkPoint) const;
    void ResetVehicleToCurrentCP();
    bool IsLeftBehind() const;
    bool HasReachedDestination();
    bool IsLaneBlocked() const;
    void MoveOn();
    void UpdateDrivePointFromCenter();
    void Drive();
    void Brake(bool isOn);
    void Stop();
    void WarnPlayer();
    void HoldStill();

    ObstacleVehicleManager* m_manager = nullptr;
    AllVehicleManager* m_race = nullptr;
    const SpawnPointContainer* m_spawnPointInfo = nullptr;
    engine::Ref<CheckPoint> m_previousCheckPoint; // that lists it
    engine::Ref<CheckPoint> m_playerLastCP;
    DYNAMIC_OBSTACLE_COLLISION_BEHAVE m_collisionBehave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE::NONE;
    SIDE m_collisionSide = SIDE::eRIGHT_SIDE;
    TURN m_currentTurn = TURN::eNONE;
    float m_horizontalInputValue = 0, m_verticleInputValue = 1;
    float m_velocityMagnitude = 0;
    float m_stuckTimer = 0, m_collisionCooldownTime = 0, m_brakeCooldownTime = 0;
    bool m_hasWarned = false; // once each time out
    bool m_isStopMovemnt = false, m_isDistinationPointReached = false;
    engine::Vec3 m_pausedVelocity{0};
};
