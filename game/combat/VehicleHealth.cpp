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
}

void VehicleHealth::PickedUpMoney(float value) { m_vehicleUpdater->m_currentMoney += value; }
