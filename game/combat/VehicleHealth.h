#pragma once
// Health, armour and money of a bike, and what a hit does to them.
#include "engine/core/Event.h"
#include "game/race/RaceEnums.h"
#include "game/vehicles/VehicleFunction.h"

struct RPGStats;
enum class CHARACTER_CLASS : int;

class VehicleHealth : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void Update() override; // once a frame, by the rider: bleeding

    // ---- On the bike of the one who hits.
    float GetPunchDamage(RPGStats& tRPGStatObj);
    float GetKickDamage(RPGStats& tRPGStatObj);
    float CalculateCriticalHit(float aDamage, RPGStats& tRPGStatObj); // rolls for one: the damage with it
    float CalculateRPSDamage(float aDamage, CHARACTER_CLASS aAttackerClass, CHARACTER_CLASS aRecieverClass,
                             RPGStats& tRPGStatObj) const; // by class against class; not used yet
    void RegainHealthByDealingDamage(const RPGStats& aStats);
    // ---- On the bike that is hit.
    void TakeDamage(RPGStats& hit);
    void ObstacleCollision(float aHealthDamage); // percent of its full health
    void OnSideWallCollided() {}                 // costs no health,
    void OnVehicleCollided() {}                  // nor does this

    void SetHealth(float value); // at 0 its rider is knocked out
    void SetArmor(float value);
    void SetCurrentMoney(float value);
    float GetCurrentMoney() const;
    float GetNormalizedHealth() const; // 0..1
    float GetNormalizedArmor() const;
    void IncreaseHealth(float aHealthPercentage);
    void IncreaseArmor(float aArmorPercentage);
    void PickedUpMoney(float aMoney);
    void ResetCharacterHealth(); // full again after a knock-out

    engine::Event<float> ActionHealthChangeNormalized; // of the bike's full health
    engine::Event<float> ActionArmorChangeNormalized;
    engine::Event<float, float> ActionHealthChange; // now and before
    engine::Event<float, float> ActionArmorChange;  // before and now
    engine::Event<float, float> ActionMoneyChange;  // now and before
    engine::Event<> PlayerKnockOut;                 // no health is left
    engine::Event<> PlayerHealthInDangerZone, PlayerHealthOutOfDanzerZone, PlayerHealthReset;

    float m_health = 100, m_armor = 75;

private:
    void ApplyFinalRaceModeDamage(RPGStats& hit);
    void TakeMoney(RPGStats& hit);
    void CheckHealth();
    void BleedHealth();
    bool IsVaultRun() const;
    float FullHealth() const;
    float FullArmor() const;

    HEALTH_EMPTY_CONDITION m_healthEmptyCondition = HEALTH_EMPTY_CONDITION::eELIMINATE;
    float m_HealthRelatedTimer = 0;    // seconds since it last bled
    float m_danzerZoneHealth = 0;      // from here down its rider is in danger
    float m_presentCriticalChance = 0; // percent; grows with each blow that was not critical
    bool m_playerKnockedDown = false;  // and not back yet
};
