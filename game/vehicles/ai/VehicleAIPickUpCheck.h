#pragma once
// Steers an AI rider onto pick-ups.
#include "VehicleAIRoadItemCheckBase.h"

class VehicleAIPickUpCheck : public VehicleAIRoadItemCheckBase {
public:
    explicit VehicleAIPickUpCheck(Vehicle& vehicle) : VehicleAIRoadItemCheckBase(vehicle, 2) {}
    std::optional<engine::Vec3> CheckForItem() override;
};
