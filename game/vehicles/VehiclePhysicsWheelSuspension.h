#pragma once
// Moves the model of a wheel: it spins, and its axle follows the spring.
#include "engine/core/Object.h"

namespace engine {
class Wheel;
}

namespace VehiclePhysics {

class VehiclePhysicsWheelSuspension : public engine::Component { // on the wheel's object
public:
    engine::Ref<engine::Object> _AxleModel, _WheelModel;
    float m_restCompression = 0; // of the spring, in the model's rest pose

    void OnCreate() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    engine::Ref<engine::Wheel> mWheelCollider;
    engine::Vec3 mStartPos{0}; // of the axle
    float m_roll = 0;
};

} // namespace VehiclePhysics
