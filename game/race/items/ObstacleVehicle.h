#pragma once
// A vehicle of the traffic on its wheels: it keeps to a lane along the checkpoints, with the race or against it.
// Subclasses decide when it sets off and when it disappears.
#include "DynamicVehicleDataScriptableObject.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/physics/Contact.h"
#include "game/vehicles/VehicleEnums.h"

class AllVehicleManager;
class CheckPoint;
class ObstacleNonBreakableDynamic;
namespace engine {
class Body;
class SoundEmitter;
class Wheel;
} // namespace engine

CheckPoint& Along(CheckPoint& checkPoint, int steps); // below 0: back

class ObstacleVehicle : public engine::Component, public engine::ContactListener {
public:
    // ---- What kind it is.
    DYNAMIC_OBSTACLS_TYPES m_obstacleVehicleType = DYNAMIC_OBSTACLS_TYPES::TEMPO;
    engine::Ref<ObstacleNonBreakableDynamic> m_obsDynamicVehicle; // what bikes see of it
    engine::Ref<engine::Body> m_rigidBody;
    std::vector<engine::Ref<engine::Wheel>> m_driveWheels, m_turnWheels;
    engine::Ref<engine::SoundEmitter> m_horn;
    engine::Ref<engine::Object> m_brakeLights, m_nightLights;
    float m_steerAngle = 1.2f; // degrees at an input of 1; in turns it is up to m_turnInputMultiplier
    float m_steerLerpSpeed = 0.2f;
    float m_turnInputMultiplier = 10;
    float m_forwardForce = 900;               // of each drive wheel
    float m_maxSpeed = 25;                    // metres a second
    float m_maxLimit = 0.05f, m_minLimit = 0; // how far aside its aim is when a turn begins and ends

    engine::Ref<CheckPoint> m_currentCheckPoint;
    float CURRENT_SPEED() const { return m_velocityMagnitude; }
    void Pause(bool isPaused);

    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnTriggerEnter(const engine::Contact& contact) override;

protected:
    void SetOff(AllVehicleManager& race, CheckPoint& start); // already at full speed
    void Rest();                                             // hidden
    void UpdateCollisionCooldown(float time);
    bool HasLeftCheckPoint() const;
    void MoveOn();
    void ResetVehicleToCurrentCP();
    CheckPoint& Ahead(int steps) const;
    bool IsLeftBehind(int checkPoints) const; // by the player
    void UpdateDrivePointFromCenter();
    void Drive(float time, bool mayStand = false);
    void WarnPlayer();

    AllVehicleManager* m_race = nullptr; // none while it rests
    float m_lane = 0;                    // metres to the right of the middle as the race goes
    bool m_isOpposite = false;           // it drives against the race
    float m_horizontalInputValue = 0, m_verticleInputValue = 1;

private:
    void List(CheckPoint* checkPoint);
    engine::Vec3 LanePoint(const CheckPoint& checkPoint) const;
    void HoldStill();

    engine::Ref<CheckPoint> m_previousCheckPoint; // that lists it
    TURN m_currentTurn = TURN::eNONE;
    float m_velocityMagnitude = 0, m_stuckTimer = 0, m_collisionCooldownTime = 0;
    bool m_hasWarned = false; // once each time out
    engine::Vec3 m_pausedVelocity{0};
};
