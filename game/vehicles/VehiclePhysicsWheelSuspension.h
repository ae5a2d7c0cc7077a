#pragma once
// Makes what is seen of a wheel follow it: it spins, and its axle moves with the spring.
#include "engine/core/Object.h"

namespace engine {
class Wheel;
}

namespace VehiclePhysics {

class VehiclePhysicsWheelSuspension : public engine::Component { // beside the wheel
public:
    engine::Ref<engine::Object> _AxleModel, _WheelModel;
    float m_restCompression = 0; // of the spring, as the model has it

    void OnCreate() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    engine::Ref<engine::Wheel> mWheelCollider;
    engine::Vec3 mStartPos{0}; // of the axle
    float m_roll = 0;
};

} // namespace VehiclePhysics
