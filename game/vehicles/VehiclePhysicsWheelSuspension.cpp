#include "VehiclePhysicsWheelSuspension.h"

#include "engine/core/World.h"
#include "engine/physics/Wheel.h"

#include <cmath>

using namespace engine;

namespace VehiclePhysics {

void VehiclePhysicsWheelSuspension::OnCreate() {
    mWheelCollider = GetObject().Get<Wheel>();
    mStartPos = _AxleModel->m_local.position;
}

// By frame time, not in physics steps, or the spokes would stutter.
void VehiclePhysicsWheelSuspension::OnFrame() {
    constexpr float DegreesOfRpm = 6, Softness = 12, RunsOut = 1.2f; // the last two: parts a second
    const float time = GetWorld().m_frameSeconds;
    if (!mWheelCollider->IsEnabled()) mWheelCollider->m_rpm *= std::exp(-RunsOut * time); // a wreck's wheels run out
    m_roll = std::remainder(m_roll + mWheelCollider->m_rpm * DegreesOfRpm * time, 360.0f);
    _WheelModel->m_local.rotation = AngleAxis(m_roll, {1, 0, 0});
    const float rise =
        mWheelCollider->m_isGrounded ? mWheelCollider->m_compression - m_restCompression : -m_restCompression;
    _AxleModel->m_local.position = Lerp(_AxleModel->m_local.position, mStartPos + Vec3(0, rise, 0), time * Softness);
}

} // namespace VehiclePhysics
