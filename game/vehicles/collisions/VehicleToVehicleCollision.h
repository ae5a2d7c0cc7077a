#pragma once
// Bikes that touch slide apart across the road and keep going along it.
#include "engine/physics/Contact.h"
#include "game/vehicles/VehicleFunction.h"

class Vehicle;

class VehicleToVehicleCollision : public VehicleFunction {
public:
    void FixedUpdate() override;
    void OnCollisionEnter(const engine::Contact& contact);
    void OnCollisionStay(const engine::Contact& contact);

private:
    const Vehicle* FindPasser(const engine::Contact& contact) const;
    void StartPush(engine::Vec3 toOther);
    void Align();
    void Slide();

    float m_forceDirectionDotValue = 0;            // positive while the other one is on the right
    float m_collisionForceDuration = 0;            // seconds of the slide left
    float m_vehicleToVehicleCollisionCooldown = 0; // seconds of the alignment left
};
