#pragma once
// Slides the bike over to a lane beside the road's middle. Nothing starts it at present.
#include "VehicleFunction.h"

class VehicleRigidbodyMove : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void FixedUpdate() override;
    void MoveOffset(float offset) { m_distanceMul = offset; }
    void MoveRigidbodyToCenter();

private:
    float m_distanceMul = 5;
};
