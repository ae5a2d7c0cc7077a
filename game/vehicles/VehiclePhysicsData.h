#pragma once
// The values of a bike's drive model: its settings, and the state of the present step.
#include "engine/core/Maths.h"
#include "engine/core/Object.h"

namespace engine {
class Body;
}
class VehicleUpdater;

namespace VehiclePhysics {

enum class VehicleType { TwoWheeler, FourWheeler };

inline constexpr float SpeedUnits = 2.7f;    // in one metre a second
inline constexpr float IdleTorque = 0.0001f; // not 0, or the body would fall asleep

struct VehiclePhysicsData {
    VehicleType mVehicleType = VehicleType::TwoWheeler;
    engine::Curve mTurnInputCurve{{{-1, -0.22f},
                                   {-0.5f, -0.08f},
                                   {0, 0},
                                   {0.5f, 0.08f},
                                   {1, 0.22f}}}; // part of the largest steering angle over the input
    engine::Curve mMotorTorquee{
        {{0, 0.37142858f}, {0.12f, 0.828571f}, {0.4f, 0.9428571f}, {1, 0}}}; // over the speed ratio
    engine::Curve mMotorBoostTorque{{{0, 0.2f}, {0.166666f, 1}, {1, 0}}};
    float mSpeedMultiplier = 1; // of the torque
    float mMaxSteerAngle = 30;
    float mSteeringInput = 0, pSteeringAngle = 0; // smoothed -1..1; degrees, as the handlebar shows
    float mThrottle = 0;
    bool mHandbrake = false;
    bool mAllowDrift = true, mDrift = false;
    engine::Maybe<engine::Object> mCenterOfMass; // a marker, right below the body
    float mWeight = 900, mAngulerDrag = 9;
    float mDiffGearing = 4; // times the torque, shared by the driven wheels
    float mDownforce = 1, mDownforceWhenInAir = 10000;
    float mSpeed = 0, mMotorRPM = 0;
    engine::Ref<engine::Body> mRigidBody;
    bool _IsCrashed = false; // from a fall until the bike is put back
    float mCurrentMaxSpeed = 0;

    void Initialize(VehicleUpdater& vehicleUpdater);
    void SetMaxSteerAngle(float degrees);
    engine::Vec3 GetCentreOfMass() const; // the marker's place in the body's space
};

} // namespace VehiclePhysics
