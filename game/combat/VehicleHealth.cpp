#include "VehicleHealth.h"

#include "Character.h"
#include "CombatTest.h"
#include "RPGStats.h"
#include "engine/core/World.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleData.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

using Vask_Combat::Character;

namespace {
constexpr float SecondsOfBleeding = 1; // from one loss to the next
float PartOf(float value, float full) { return full > 0 ? std::clamp(value / full, 0.0f, 1.0f) : 0; }
} // namespace

void VehicleHealth::Init(VehicleUpdater& vehicleUpdater) {
    VehicleFunction::Init(vehicleUpdater);
    const SceneClassDataParameters& rules = vehicleUpdater.m_allVehicleManager.m_sceneData->sceneDataParameter;
    m_healthEmptyCondition = rules.healthEmptyCondition;
    m_health = FullHealth();
    m_armor = FullArmor();
    m_danzerZoneHealth = rules.startBleedingFXBelowHealth / 100 * FullHealth();
    m_presentCriticalChance = vehicleUpdater.m_vehicle->m_criticalChance;
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
    ActionArmorChangeNormalized.Raise(GetNormalizedArmor());
}

bool VehicleHealth::IsVaultRun() const {
    return m_vehicleUpdater->m_allVehicleManager.m_sceneData->raceMode == RACE_MODE::eVAULT_RUN;
}

// ---- Health, armour and money.

float VehicleHealth::FullHealth() const { return static_cast<float>(m_vehicleUpdater->m_vehicle->m_playerHealth); }
float VehicleHealth::FullArmor() const { return static_cast<float>(m_vehicleUpdater->m_vehicle->m_armor); }
float VehicleHealth::GetNormalizedHealth() const { return PartOf(m_health, FullHealth()); }
float VehicleHealth::GetNormalizedArmor() const { return PartOf(m_armor, FullArmor()); }
float VehicleHealth::GetCurrentMoney() const { return m_vehicleUpdater->m_currentMoney; }

void VehicleHealth::IncreaseHealth(float aHealthPercentage) {
    SetHealth(m_health + aHealthPercentage / 100 * FullHealth());
}
void VehicleHealth::IncreaseArmor(float aArmorPercentage) { SetArmor(m_armor + aArmorPercentage / 100 * FullArmor()); }
void VehicleHealth::PickedUpMoney(float aMoney) { SetCurrentMoney(GetCurrentMoney() + aMoney); }

void VehicleHealth::SetCurrentMoney(float value) {
    const float before = std::exchange(m_vehicleUpdater->m_currentMoney, value);
    ActionMoneyChange.Raise(value, before);
}

void VehicleHealth::SetArmor(float value) {
    const float before = std::exchange(m_armor, std::clamp(value, 0.0f, FullArmor()));
    ActionArmorChangeNormalized.Raise(GetNormalizedArmor());
    ActionArmorChange.Raise(before, m_armor);
}

void VehicleHealth::SetHealth(float value) {
    const float before = std::exchange(m_health, std::clamp(value, 0.0f, FullHealth()));
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
    ActionHealthChange.Raise(m_health, before);
    const bool wasInDanger = before <= m_danzerZoneHealth, isInDanger = m_health <= m_danzerZoneHealth;
    if (isInDanger && !wasInDanger) PlayerHealthInDangerZone.Raise();
    if (wasInDanger && !isInDanger) PlayerHealthOutOfDanzerZone.Raise();
    m_vehicleUpdater->m_totalHealthGain += std::max(m_health - before, 0.0f);
    m_vehicleUpdater->m_totalHealthLost += std::max(before - m_health, 0.0f);
    if (m_health > 0) return;
    m_playerKnockedDown = true;
    m_vehicleUpdater->m_vehicle->m_playerCharacter->EnableRagdoll();
    PlayerKnockOut.Raise(); // first: his elimination may end the race, and with it all feedback
    CheckHealth();
}

void VehicleHealth::CheckHealth() {
    if (m_healthEmptyCondition == HEALTH_EMPTY_CONDITION::eELIMINATE)
        m_vehicleUpdater->m_allVehicleManager.m_allVehicleHelper->EliminateVehicle(*m_vehicleUpdater->m_vehicle);
}

void VehicleHealth::ResetCharacterHealth() {
    if (!std::exchange(m_playerKnockedDown, false)) return;
    m_health = FullHealth();
    m_armor = FullArmor();
    m_vehicleUpdater->m_totalRespawnHealthGain += m_health;
    ActionHealthChangeNormalized.Raise(GetNormalizedHealth());
    ActionArmorChangeNormalized.Raise(GetNormalizedArmor());
    PlayerHealthReset.Raise();
}

// ---- Obstacles and bleeding.

void VehicleHealth::ObstacleCollision(float aHealthDamage) {
    if (m_vehicleUpdater->m_vehicle->m_vehicleCurrentState != VEHICLE_STATE::eRACE || aHealthDamage <= 0) return;
    SetHealth(m_health - aHealthDamage / 100 * FullHealth());
}

void VehicleHealth::Update() {
    const Vask_Combat::CombatTest* test = Vask_Combat::CombatTest::Instance;
    if (test && test->disableHealthCalculations) return;
    const AllVehicleManager& race = m_vehicleUpdater->m_allVehicleManager;
    if (!race.IsEnabled() || m_vehicleUpdater->m_vehicle->m_vehicleCurrentState != VEHICLE_STATE::eRACE || IsVaultRun())
        return;
    m_HealthRelatedTimer += race.GetWorld().m_frameSeconds;
    if (m_HealthRelatedTimer < SecondsOfBleeding) return;
    m_HealthRelatedTimer = 0;
    BleedHealth();
}

void VehicleHealth::BleedHealth() {
    const AllVehicleManager& race = m_vehicleUpdater->m_allVehicleManager;
    const Character& rider = *m_vehicleUpdater->m_vehicle->m_playerCharacter;
    const Vask_Combat::CombatTest* test = Vask_Combat::CombatTest::Instance;
    if (test && test->disablePlayerHeathBleed) return;
    if (!race.m_isHealthBleedingActive || rider.GetCharState() == Character::CharacterState::Attack) return;
    const SceneClassDataParameters& rules = race.m_sceneData->sceneDataParameter;
    const float percent = race.m_timeModeType == TIME_MODE_TIME::eEXTRA_TIME ? rules.healthBleedingPercentInExtraTime
                                                                             : rules.healthBleedingPercentInRaceTime;
    SetHealth(m_health - percent / 100 * FullHealth());
}

// ---- A hit, on the side of the one who deals it.

float VehicleHealth::GetPunchDamage(RPGStats& tRPGStatObj) {
    return CalculateCriticalHit(static_cast<float>(m_vehicleUpdater->m_vehicle->m_punchDamage), tRPGStatObj);
}
float VehicleHealth::GetKickDamage(RPGStats& tRPGStatObj) {
    return CalculateCriticalHit(static_cast<float>(m_vehicleUpdater->m_vehicle->m_kickDamage), tRPGStatObj);
}

float VehicleHealth::CalculateCriticalHit(float aDamage, RPGStats& tRPGStatObj) {
    const Vehicle& bike = *m_vehicleUpdater->m_vehicle;
    tRPGStatObj.basicDamageVal = aDamage;
    tRPGStatObj.lastCriticalChance = m_presentCriticalChance;
    tRPGStatObj.isCriticalHit = m_presentCriticalChance >= static_cast<float>(engine::Random::Range(0, 100));
    if (tRPGStatObj.isCriticalHit) {
        aDamage *= static_cast<float>(bike.m_criticalMultiplier) / 100;
        tRPGStatObj.critDamage = aDamage;
        m_presentCriticalChance = bike.m_criticalChance;
    } else {
        m_presentCriticalChance *= 1 + bike.m_critIncrPerc / 100;
    }
    tRPGStatObj.criticalHitChance = m_presentCriticalChance;
    return aDamage;
}

float VehicleHealth::CalculateRPSDamage(float aDamage, CHARACTER_CLASS aAttackerClass, CHARACTER_CLASS aRecieverClass,
                                        RPGStats& tRPGStatObj) const {
    const auto& rows =
        m_vehicleUpdater->m_allVehicleManager.m_sceneData->m_vehicleDataScriptableObject->rpsData.rpsValues;
    const auto row = std::ranges::find(rows, aAttackerClass, &RPSConfigDS::baseType);
    if (row == rows.end()) throw std::runtime_error("the classes' damage table has no row for who hits");
    const auto entry = std::ranges::find(row->Against, aRecieverClass, &RPSAgainstValues::against);
    if (entry == row->Against.end()) return 0;
    tRPGStatObj.rpsPercentage = entry->value;
    return entry->value / 100 * aDamage;
}

void VehicleHealth::RegainHealthByDealingDamage(const RPGStats& aStats) {
    if (m_playerKnockedDown) return; // whom he held has come off with him
    const SceneClassDataParameters& rules = m_vehicleUpdater->m_allVehicleManager.m_sceneData->sceneDataParameter;
    if (aStats.knockOut) IncreaseHealth(rules.healthRegainPercentAfterEliminatingOpponent);
    else if (aStats.knockDown) IncreaseHealth(rules.healthRegainPercentAfterKnockingOpponent);
}

// ---- A hit, on the side of the one who takes it.

// Damage that penetrates goes to health at once; armour absorbs the rest, as long as it lasts.
void VehicleHealth::TakeDamage(RPGStats& hit) {
    const Vehicle& bike = *m_vehicleUpdater->m_vehicle;
    hit.isAnyPlayer = hit.isAnyPlayer || !bike.m_isAI;
    hit.recieverPlayer = bike.m_playerCharacter;
    hit.recieverName = bike.m_playerName;
    hit.recieverClass = bike.m_playerCharacter->characterClass;
    hit.armour = m_armor;
    hit.armourPenetration = std::clamp(hit.armourPenetration, 0.0f, std::max(hit.damageGivenByDealer, 0.0f));
    hit.finalArmorDamage = hit.damageGivenByDealer - hit.armourPenetration;
    hit.protectionByArmor = std::min(hit.finalArmorDamage, m_armor);
    hit.finalHealthDamage = hit.damageGivenByDealer - hit.protectionByArmor;
    ApplyFinalRaceModeDamage(hit);
}

void VehicleHealth::ApplyFinalRaceModeDamage(RPGStats& hit) {
    Character& dealer = *hit.dealerPlayer;
    m_vehicleUpdater->m_damageTaken += hit.damageGivenByDealer;
    if (hit.damageType == Damage_Type::Ability)
        ++m_vehicleUpdater->m_playerAbilityDamageTakenData[dealer.GetAbilityKey(hit.abilityName)];
    hit.lastHealth = m_health;
    hit.lastArmor = m_armor;
    if (IsVaultRun()) TakeMoney(hit);
    SetHealth(m_health - hit.finalHealthDamage);
    SetArmor(m_armor - hit.finalArmorDamage);
    hit.knockOut = m_health <= 0;
    hit.currentHealth = m_health;
    hit.currentArmor = m_armor;
    dealer.UpdateValAsPerModes(hit);
}

// Each hit costs at least 1, but never more than the victim has.
void VehicleHealth::TakeMoney(RPGStats& hit) {
    const float worth = m_vehicleUpdater->m_allVehicleManager.m_multiplierPercForGainLoseMoney * hit.finalHealthDamage;
    hit.involvedMoney = std::min(std::max(worth, 1.0f), std::max(GetCurrentMoney(), 0.0f));
    SetCurrentMoney(GetCurrentMoney() - hit.involvedMoney);
}
