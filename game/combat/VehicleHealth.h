#pragma once
// Health, armour and money of a bike.
#include "game/vehicles/VehicleFunction.h"

class VehicleHealth : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void IncreaseHealth(float value);
    void PickedUpMoney(float value);
    void OnSideWallCollided() {}
    void OnVehicleCollided() {}

    float m_health = 100, m_armor = 75;
};
