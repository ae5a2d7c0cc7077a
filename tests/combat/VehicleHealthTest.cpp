// The effect of hits on health, armour and money in each race mode.
#include "game/combat/VehicleHealth.h"

#include "game/combat/Character.h"
#include "game/combat/HypeController.h"
#include "game/combat/RPGStats.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct VehicleHealthTest : testing::Test, Living {
    RaceWorld race{3};
    VehicleHealthTest() {
        AI racer = *race.m_racers.front();
        racer.m_playerHealth = 200;
        racer.m_armor = 50;
        racer.m_criticalChance = 0;
        racer.m_critIncrPerc = 10;
        racer.m_criticalMultiplier = 150;
        race.m_racers.assign(3, std::make_shared<AI>(racer));
    }
    SceneClassDataParameters& Rules() { return race.m_race->m_sceneData->sceneDataParameter; }
    VehicleHealth& Health(std::size_t bike) { return *race.Hub(bike).m_vehicleHealth; }
    RPGStats Hit(float damage, float penetration = 0, Damage_Type type = Damage_Type::Kick) {
        RPGStats hit;
        hit.dealerPlayer = race.Bike(0).m_playerCharacter;
        hit.damageType = type;
        hit.knockDown = type == Damage_Type::Ability;
        hit.abilityName = "SLAP";
        hit.damageGivenByDealer = damage;
        hit.armourPenetration = penetration;
        Health(1).TakeDamage(hit);
        return hit;
    }
};

TEST_F(VehicleHealthTest, ArmourStopsWhatDoesNotPenetrateUntilItIsUsedUp) {
    race.Start();
    struct Case {
        float armour, damage, penetration, healthLoss, armourLeft;
    };
    for (const Case& each : {Case{20, 40, 10, 20, 0}, Case{50, 40, 10, 10, 20}, Case{0, 40, 0, 40, 0},
                             Case{50, 10, 30, 10, 50}, Case{50, 10, -5, 0, 40}}) {
        Health(1).SetHealth(200);
        Health(1).SetArmor(each.armour);
        const RPGStats hit = Hit(each.damage, each.penetration);
        EXPECT_FLOAT_EQ(200 - Health(1).m_health, each.healthLoss) << each.damage << " at " << each.armour;
        EXPECT_FLOAT_EQ(Health(1).m_armor, each.armourLeft);
        EXPECT_FLOAT_EQ(hit.currentHealth, Health(1).m_health);
    }
    EXPECT_FLOAT_EQ(race.Hub(0).m_damageDelt, 140);
    EXPECT_FLOAT_EQ(race.Hub(1).m_damageTaken, 140);
}

TEST_F(VehicleHealthTest, ACriticalHitComesSoonerAfterEachThatWasNone) {
    race.Start();
    race.Bike(0).m_criticalChance = 20;
    Health(0).Init(race.Hub(0));
    constexpr int Blows = 30'000;
    int hits = 0;
    float chance = 20;
    for (int i = 0; i < Blows; ++i) {
        RPGStats hit;
        const float damage = Health(0).CalculateCriticalHit(10, hit);
        EXPECT_FLOAT_EQ(hit.lastCriticalChance, chance);
        EXPECT_FLOAT_EQ(damage, hit.isCriticalHit ? 15 : 10);
        EXPECT_NEAR(hit.criticalHitChance, hit.isCriticalHit ? 20 : chance * 1.1f, 0.001f);
        chance = hit.criticalHitChance;
        hits += hit.isCriticalHit;
    }
    EXPECT_GT(hits, Blows * 0.25) << "more than one in five, as the chance grows";
    EXPECT_LT(hits, Blows * 0.36);
}

TEST_F(VehicleHealthTest, WhoLosesAllHealthIsOutOrComesBackAsTheModeHasIt) {
    race.Start();
    for (const bool isOut : {false, true}) {
        const std::size_t bike = isOut ? 1 : 2;
        VehicleHealth& health = Health(bike);
        Rules().healthEmptyCondition = isOut ? HEALTH_EMPTY_CONDITION::eELIMINATE : HEALTH_EMPTY_CONDITION::eRESPAWN;
        health.Init(race.Hub(bike));
        int knockOuts = 0;
        health.PlayerKnockOut.Add(this, [&knockOuts] { ++knockOuts; });
        health.SetHealth(0);
        EXPECT_EQ(knockOuts, 1);
        EXPECT_EQ(race.Hub(bike).m_hasEliminatedFromRace, isOut);
        health.SetHealth(0);
        EXPECT_EQ(race.m_race->m_allVehicleHelper->m_vehicleEliminatedRaceList.size(), isOut ? 1u : 0u);
        health.SetArmor(0);
        health.ResetCharacterHealth();
        EXPECT_FLOAT_EQ(health.GetNormalizedHealth(), 1);
        EXPECT_FLOAT_EQ(health.GetNormalizedArmor(), 1);
        health.SetHealth(30);
        health.ResetCharacterHealth();
        EXPECT_FLOAT_EQ(health.m_health, 30) << "was not knocked out: keeps what it has";
    }
}

TEST_F(VehicleHealthTest, TheDealerHealsByThrowingOthersOff) {
    Rules().healthRegainPercentAfterKnockingOpponent = 10;
    Rules().healthRegainPercentAfterEliminatingOpponent = 25;
    race.Start();
    Health(1).SetArmor(0);
    const auto gain = [this](float damage, Damage_Type type) {
        Health(0).SetHealth(100);
        Hit(damage, 0, type);
        return Health(0).m_health - 100;
    };
    EXPECT_FLOAT_EQ(gain(10, Damage_Type::Kick), 0);
    EXPECT_FLOAT_EQ(gain(10, Damage_Type::Ability), 20);
    EXPECT_FLOAT_EQ(gain(500, Damage_Type::Ability), 50);
    EXPECT_EQ(race.Hub(0).m_totalKnocOuts, 1);
    EXPECT_EQ(race.Hub(0).m_playerAbilityPerformData.at("|SLAP"), 2);
    EXPECT_EQ(race.Hub(1).m_playerAbilityDamageTakenData.at("|SLAP"), 2);
}

TEST_F(VehicleHealthTest, InAVaultRunHitsMoveMoneyAndNobodyGivesMoreThanHeHas) {
    race.m_race->m_sceneData->raceMode = RACE_MODE::eVAULT_RUN;
    Rules().initialMoneyWithEachPlayer = 100;
    Rules().highestKickDamageMoneyValue = 5; // all kick with 10
    Rules().healthEmptyCondition = HEALTH_EMPTY_CONDITION::eRESPAWN;
    race.Start();
    const auto paid = [this](float damage, float penetration) {
        const float before = race.Hub(0).m_currentMoney, all = before + race.Hub(1).m_currentMoney;
        const RPGStats hit = Hit(damage, penetration);
        EXPECT_FLOAT_EQ(race.Hub(0).m_currentMoney + race.Hub(1).m_currentMoney, all);
        EXPECT_NEAR(race.Hub(0).m_currentMoney - before, hit.involvedMoney, 0.001f);
        return hit.involvedMoney;
    };
    EXPECT_FLOAT_EQ(paid(10, 10), 20);
    EXPECT_FLOAT_EQ(paid(10, 0), 1) << "armour stopped it all";
    Health(1).SetCurrentMoney(30);
    EXPECT_FLOAT_EQ(paid(40, 40), 30);
    EXPECT_FLOAT_EQ(paid(40, 40), 0);
    Health(1).SetCurrentMoney(0.4f);
    EXPECT_FLOAT_EQ(paid(1, 1), 0.4f);
}

TEST_F(VehicleHealthTest, BikesBleedOnceASecondWhileTheRaceSaysSo) {
    Rules().healthBleedingPercentInRaceTime = 2;
    Rules().startBleedingFXBelowHealth = 99;
    race.Start();
    std::string log;
    Health(1).PlayerHealthInDangerZone.Add(this, [&log] { log += "danger "; });
    Health(1).PlayerHealthOutOfDanzerZone.Add(this, [&log] { log += "safe "; });
    const auto bleed = [this](float seconds) {
        const float before = Health(1).m_health;
        for (float time = 0; time < seconds; time += 0.02f) Health(1).Update();
        return before - Health(1).m_health;
    };
    EXPECT_FLOAT_EQ(bleed(3.1f), 0);
    race.m_race->m_isHealthBleedingActive = true;
    EXPECT_FLOAT_EQ(bleed(2.1f), 8);
    Health(1).IncreaseHealth(50);
    EXPECT_EQ(log, "danger safe ");
    race.m_race->m_sceneData->raceMode = RACE_MODE::eVAULT_RUN;
    EXPECT_FLOAT_EQ(bleed(3), 0);
}

TEST_F(VehicleHealthTest, EachBlowIsWorthWhatTheClassHasForIt) {
    AI racer = *race.m_racers.front();
    racer.m_charClassData = std::make_shared<ClassSpecificData>(ClassSpecificData{.hypeGainPunch = 1,
                                                                                  .hypeGainKick = 2,
                                                                                  .hypeGainReversal = 4,
                                                                                  .hypeGainDamageTakenByPunch = 8,
                                                                                  .hypeGainDamageTakenByKick = 16,
                                                                                  .hypeGainDamageTakenByAbility = 32});
    racer.m_playerAbilityData = std::make_shared<SO_PlayerAbilityPropertyData>(
        SO_PlayerAbilityPropertyData{.m_ability = {SO_AbilityPropertyData{"SLAP", "", 10, 100}}});
    race.m_racers.assign(1, std::make_shared<AI>(racer));
    race.Start();
    Vask_Combat::Character& rider = *race.Bike(0).m_playerCharacter;
    auto& slap = race.m_world.NewObject("SLAP").Add<Vask_Combat::BaseAttack>();
    rider.abilities.assign(1, &slap);
    Vask_Combat::HypeController hype(rider);
    float full = 0;
    for (const auto& [event, worth] : {std::pair(&rider.PunchHitSuccessful, 1),
                                       {&rider.KickHitSuccessful, 2},
                                       {&rider.ReversalSuccessfull, 4},
                                       {&rider.PunchTaken, 8},
                                       {&rider.KickTaken, 16},
                                       {&rider.AbilityTaken, 32}}) {
        event->Raise();
        full += static_cast<float>(worth) / 100;
        EXPECT_NEAR(hype.GetAbilityFillAmount(slap), full, 0.001f) << worth;
    }
}

TEST_F(VehicleHealthTest, HypeFillsEachAbilityAtItsOwnPace) {
    SO_PlayerAbilityPropertyData records;
    records.m_ability = {SO_AbilityPropertyData{"SLAP", "", 10, 100}, std::nullopt,
                         SO_AbilityPropertyData{"LEAP", "", 10, 200}};
    race.Start();
    Vehicle& bike = race.Bike(0);
    Vask_Combat::Character& rider = *bike.m_playerCharacter;
    bike.m_currentAbilityProperties = std::make_shared<SO_PlayerAbilityPropertyData>(records);
    rider.abilities.clear();
    for (const char* id : {"SLAP", "WAVE", "LEAP"}) {
        auto& ability = race.m_world.NewObject(id).Add<Vask_Combat::BaseAttack>();
        ability.abilityID = id;
        rider.abilities.push_back(&ability);
    }
    Vask_Combat::BaseAttack &slap = *rider.abilities[0], &wave = *rider.abilities[1], &leap = *rider.abilities[2];
    Vask_Combat::HypeController hype(rider);
    bike.m_kickDealHype = 60;
    rider.KickHitSuccessful.Raise();
    EXPECT_FALSE(hype.CanPerformAbility(slap));
    rider.KickHitSuccessful.Raise();
    EXPECT_TRUE(hype.CanPerformAbility(slap));
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(slap), 1.2f);
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(leap), 0.6f);
    hype.HypePickedUp(20);
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(slap), 1.2f) << "full: gains no more";
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(leap), 0.7f);
    EXPECT_FALSE(hype.CanPerformAbility(wave)) << "does nothing that hype could pay for";
    rider.OnAbilityExecuted.Raise(&slap);
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(slap), 0);
    EXPECT_FLOAT_EQ(hype.GetAbilityFillAmount(leap), 0.7f);
    EXPECT_EQ(race.Hub(0).m_abilityFillTimerData.at("|SLAP").size(), 1u);
}

} // namespace
