// Boosts: how they start, how long they last, and their end.
#include "RaceWorld.h"
#include "engine/graphics/Renderers.h"
#include "game/combat/DamageType.h"
#include "game/vehicles/VehicleBoost.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct BoostTest : testing::Test {
    RaceWorld race{2};
    VehicleUpdater& hub = (race.Start(), race.RideTo(RaceWorld::BehindRamp), race.Hub());
    std::string heard;
    BoostTest() {
        race.Bike().VEHICLE_EVENT_MANAGER->BoostStart.Add(&race.Bike(), [this] { heard += "start "; });
        race.Bike().VEHICLE_EVENT_MANAGER->BoostStop.Add(&race.Bike(), [this] { heard += "stop "; });
    }
    void Press() {
        race.m_race->m_playerInputManager->BoostPressed();
        race.Step(1);
    }
};

TEST_F(BoostTest, TheButtonWorksOnceItHasCooledDown) {
    Press();
    EXPECT_EQ(heard, "") << "not at the start of a race";
    EXPECT_EQ(hub.m_nitroseUsedCount, 1);
    hub.m_boostCooldownTimer = 0;
    const float before = hub.m_allowdMaxSpeed;
    Press();
    race.Step(50);
    EXPECT_EQ(heard, "start ");
    EXPECT_TRUE(race.Bike().m_nosLeftStart->IsPlaying());
    EXPECT_NEAR(hub.m_allowdMaxSpeed - before, race.Bike().m_vehicleDataParameters.m_newPhysicsBoostValue, 0.01f);
    const float wait = race.Bike().m_vehicleDataParameters.m_boostTimerCooldownTime;
    EXPECT_NEAR(hub.m_boostCooldownTimer, wait / 2, wait * 0.05f) << "its meter runs down with it";
    race.Step(52);
    EXPECT_EQ(heard, "start stop ");
    EXPECT_NEAR(hub.m_boostCooldownTimer, wait, 0.1f);
    const float bonus = hub.m_boostSpeed;
    race.Step(50);
    EXPECT_NEAR(hub.m_boostSpeed, bonus * std::pow(0.99f, 50.0f), 0.1f) << "fades";
    EXPECT_FALSE(race.Bike().m_nosLeftStart->IsPlaying());
}

TEST_F(BoostTest, ASecondBoostMakesTheFirstLonger) {
    hub.m_vehicleBoost->ApplyPickUpBoost(1);
    race.Step(25);
    hub.m_vehicleBoost->ApplyPickUpBoost(1);
    race.Step(70);
    EXPECT_EQ(heard, "start ");
    race.Step(10);
    EXPECT_EQ(heard, "start stop ");
    EXPECT_NEAR(hub.m_vehicleBoost->m_boostUsedTime, 2, 0.03f);
}

TEST_F(BoostTest, WhatAFallEndsTheNextBoostDoesNotMakeUpFor) {
    hub.m_vehicleBoost->ApplyPickUpBoost(9);
    race.Step(10);
    hub.BikeFall();
    EXPECT_EQ(heard, "start stop ");
    hub.m_bikeFallTimerEnable = true;
    ASSERT_TRUE(race.StepUntil([&] { return race.Bike().m_vehicleCurrentState == VEHICLE_STATE::eRACE; }, 5));
    hub.m_vehicleBoost->ApplyPickUpBoost(1);
    race.Step(55);
    EXPECT_EQ(heard, "start stop start stop ");
}

TEST_F(BoostTest, BlowsFillASecondBoostWhereTheRaceHasIt) {
    bool& isOn = race.m_race->m_sceneData->sceneDataParameter.isCombatExtraBoostEnabled;
    isOn = true;
    for (int i = 0; i < 50; ++i) hub.m_vehicleBoost->AddExtraBoost(Damage_Type::Ability);
    EXPECT_EQ(hub.m_extraCombatBoostFillAmount, 1);
    Press();
    race.Step(50);
    EXPECT_EQ(heard, "start ") << "although the button's own has not cooled down";
    EXPECT_NEAR(hub.m_extraCombatBoostFillAmount, 0.5f, 0.03f);
    isOn = false;
    hub.m_vehicleBoost->AddExtraBoost(Damage_Type::Punch);
    EXPECT_EQ(hub.m_extraCombatBoostFillAmount, 0);
}

TEST_F(BoostTest, AWornBikesBoostSputters) {
    hub.m_isVehicleDamageActive = true;
    hub.m_vehicleDamageRepairParams.m_enableBoostDamageEffect = true;
    hub.m_vehicleDamageRepairParams.m_maxSpeed = 150;
    hub.m_vehicleBoost->ApplyPickUpBoost(1);
    race.Step(60);
    EXPECT_EQ(heard.find("stop"), heard.npos) << "its time stands still while it is off";
    EXPECT_TRUE(hub.m_isBoostActive);
    race.Step(100);
    EXPECT_FALSE(hub.m_isBoostActive);
}

TEST_F(BoostTest, AWornBikesBoostAlsoStopsWhileItIsOff) {
    hub.m_isVehicleDamageActive = true;
    VehicleRepairIngameParams& wear = hub.m_vehicleDamageRepairParams;
    wear.m_enableBoostDamageEffect = true;
    wear.m_nos_OFF_IntervalRandomMin = wear.m_nos_OFF_IntervalRandomMax = 1;
    hub.m_vehicleBoost->ApplyPickUpBoost(2);
    race.Step(30);
    hub.m_vehicleBoost->StopBoost();
    EXPECT_EQ(heard, "start stop ");
}

} // namespace
