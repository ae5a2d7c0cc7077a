#include "VehicleHealth.h"

#include "RPGStats.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>
#include <utility>

void VehicleHealth::Init(VehicleUpdater& vehicleUpdater) {
    VehicleFunction::Init(vehicleUpdater);
    m_health = static_cast<float>(vehicleUpdater.m_vehicle->m_playerHealth);
    m_armor = static_cast<float>(vehicleUpdater.m_vehicle->m_armor);
}

void VehicleHealth::IncreaseHealth(float aHealthPercentage) {
    SetHealth(m_health + aHealthPercentage / 100 * static_cast<float>(m_vehicleUpdater->m_vehicle->m_playerHealth));
}

void VehicleHealth::ObstacleCollision(float aHealthDamage) {
    const Vehicle& vehicle = *m_vehicleUpdater->m_vehicle;
    if (vehicle.m_vehicleCurrentState != VEHICLE_STATE::eRACE || aHealthDamage <= 0) return;
    SetHealth(m_health - aHealthDamage / 100 * static_cast<float>(vehicle.m_playerHealth));
}

float VehicleHealth::GetNormalizedHealth() const {
    const int full = m_vehicleUpdater->m_vehicle->m_playerHealth;
    return full > 0 ? std::clamp(m_health / static_cast<float>(full), 0.0f, 1.0f) : 0;
}

float VehicleHealth::GetNormalizedArmor() const {
    const int full = m_vehicleUpdater->m_vehicle->m_armor;
    return full > 0 ? std::clamp(m_armor / static_cast<float>(full), 0.0f, 1.0f) : 0;
}

void VehicleHealth::PickedUpMoney(float aMoney) { SetCurrentMoney(GetCurrentMoney() + aMoney); }

float VehicleHealth::GetCurrentMoney() const { return m_vehicleUpdater->m_currentMoney; }
void VehicleHealth::SetCurrentMoney(float value) {
    const float before = std::exchange(m_vehicleUpdater->m_currentMoney, value);
    ActionMoneyChange.Raise(value, before);
}

void VehicleHealth::SetHealth(float value) {
    m_health = std::clamp(value, 0.0f, static_cast<float>(m_vehicleUpdater->m_vehicle->m_playerHealth));
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
}
void VehicleHealth::SetArmor(float value) {
    m_armor = std::clamp(value, 0.0f, static_cast<float>(m_vehicleUpdater->m_vehicle->m_armor));
    ActionArmorChangeNormalized.Raise(GetNormalizedArmor());
}

void VehicleHealth::Update() {}
float VehicleHealth::GetPunchDamage(RPGStats& tRPGStatObj) {
    return CalculateCriticalHit(static_cast<float>(m_vehicleUpdater->m_vehicle->m_punchDamage), tRPGStatObj);
}
float VehicleHealth::GetKickDamage(RPGStats& tRPGStatObj) {
    return CalculateCriticalHit(static_cast<float>(m_vehicleUpdater->m_vehicle->m_kickDamage), tRPGStatObj);
}
float VehicleHealth::CalculateCriticalHit(float aDamage, RPGStats&) { return aDamage; }
void VehicleHealth::RegainHealthByDealingDamage(const RPGStats&) {}
void VehicleHealth::TakeDamage(RPGStats& tRPGStatObj) { SetHealth(m_health - tRPGStatObj.damageGivenByDealer); }
void VehicleHealth::ResetCharacterHealth() {}
