#pragma once
// Health, armour and money of a bike.
#include "engine/core/Event.h"
#include "game/vehicles/VehicleFunction.h"

class VehicleHealth : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void IncreaseHealth(float value);
    void PickedUpMoney(float value);
    void ObstacleCollision(float aHealthDamage); // percent of its full health
    void OnSideWallCollided() {}
    void OnVehicleCollided() {}

    engine::Event<float> ActionHealthChangeNormalized; // of the bike's full health
    engine::Event<float> ActionArmorChangeNormalized;
    engine::Event<float, float> ActionMoneyChange; // now and before
    engine::Event<> PlayerKnockOut;                // no health is left

    float m_health = 100, m_armor = 75;
    float GetNormalizedHealth() const; // 0..1
    float GetNormalizedArmor() const;
};
