#pragma once
// The drive model: steers, drives and brakes the wheels, keeps the body upright, leans the model, and caps the speed.
#include "VehiclePhysicsData.h"

class VehicleUpdater;

namespace VehiclePhysics {

class VehiclePhysicsBasicMovement {
public:
    engine::Maybe<engine::Object> _SteeringTransform; // the handlebar
    engine::Ref<engine::Object> _LeanBody;            // bike model and rider
    float _MaxStopieAngle = 30, _MaxWheelieAngle = 50;
    bool _ApplyCenterOfMassAtRunTime = true;
    bool _UseRealisticTurning = false; // steers less at speed

    float leanAngle = 0;
    bool pStopLeaning = false;
    float m_accReducerMul = 1;            // of the motor's torque
    float currentGearSpeedPercentage = 0; // the "RPM" of the player's engine sound

    void Initialize(VehiclePhysicsData& data, VehicleUpdater& vehicleUpdater);
    void FixedUpdate();
    void StopSteering(); // instead, once nobody rides: what leans comes up again
    void OnRampJumpStart();
    void OnRampJumpLand();
    void toogleHandbrake(bool isOn) { mData->mHandbrake = isOn; }

private:
    bool UpdateCrash(); // true while there is nothing to drive
    void Steer();
    void DriveOrBrake();
    void Boost();
    void ApplyDownforce();
    void VehicleLeaningV2();
    void KeepFromRolling();
    void ClampWheelieAngle();
    void CapSpeed();
    void UpdateCentreOfMass();
    void AutoGearShift();

    VehiclePhysicsData* mData = nullptr;
    VehicleUpdater* m_vehicleUpdater = nullptr;
    engine::Quat SteerRotation{1, 0, 0, 0};
    float mSteeringInputCurveData = 0, mSteer = 0, mMotorRotation = 0;
    bool mIsCrashed = false;
    bool m_resetCenterOfMass = false;
    float m_centerOfMassPositionTime = 0; // metres by which it is still lowered
    int mCurrentGear = 0;
    float m_gearMinValue = 0;
    bool m_isRpmIncreasing = true;
};

} // namespace VehiclePhysics
