#include "VehiclePhysicsData.h"

#include "Vehicle.h"
#include "VehicleUpdater.h"
#include "engine/physics/Body.h"
#include "engine/physics/Wheel.h"

#include <algorithm>

using namespace engine;

namespace VehiclePhysics {

void VehiclePhysicsData::Initialize(VehicleUpdater& vehicleUpdater) {
    mCurrentMaxSpeed = vehicleUpdater.m_vehicle->m_maxSpeed;
    mRigidBody = vehicleUpdater.m_vehicleRigidbody;
    mRigidBody->m_mass = mWeight;
    mRigidBody->m_centreOfMass = GetCentreOfMass();
    mRigidBody->m_angularDrag = mAngulerDrag;
    for (const auto& wheel : vehicleUpdater.m_vehicle->m_allWheels) wheel->m_motorTorque = IdleTorque;
}

void VehiclePhysicsData::SetMaxSteerAngle(float degrees) { mMaxSteerAngle = std::clamp(degrees, 0.0f, 50.0f); }

Vec3 VehiclePhysicsData::GetCentreOfMass() const {
    if (!mCenterOfMass) return mRigidBody->m_centreOfMass;
    return mCenterOfMass->m_local.position; // seen from the world, it would differ a little in each step
}

} // namespace VehiclePhysics
