#include "VehicleHealth.h"

#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

void VehicleHealth::Init(VehicleUpdater& vehicleUpdater) {
    VehicleFunction::Init(vehicleUpdater);
    m_health = static_cast<float>(vehicleUpdater.m_vehicle->m_playerHealth);
    m_armor = static_cast<float>(vehicleUpdater.m_vehicle->m_armor);
}

void VehicleHealth::IncreaseHealth(float value) {
    m_health = std::min(m_health + value, static_cast<float>(m_vehicleUpdater->m_vehicle->m_playerHealth));
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
}

void VehicleHealth::ObstacleCollision(float aHealthDamage) {
    const Vehicle& vehicle = *m_vehicleUpdater->m_vehicle;
    if (vehicle.m_vehicleCurrentState != VEHICLE_STATE::eRACE || aHealthDamage <= 0) return;
    m_health = std::max(m_health - aHealthDamage / 100 * static_cast<float>(vehicle.m_playerHealth), 0.0f);
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
}

float VehicleHealth::GetNormalizedHealth() const {
    const int full = m_vehicleUpdater->m_vehicle->m_playerHealth;
    return full > 0 ? std::clamp(m_health / static_cast<float>(full), 0.0f, 1.0f) : 0;
}

float VehicleHealth::GetNormalizedArmor() const {
    const int full = m_vehicleUpdater->m_vehicle->m_armor;
    return full > 0 ? std::clamp(m_armor / static_cast<float>(full), 0.0f, 1.0f) : 0;
}

void VehicleHealth::PickedUpMoney(float value) { m_vehicleUpdater->m_currentMoney += value; }
