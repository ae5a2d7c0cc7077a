// How riders choose targets, come alongside and part; and which opponent is sent to the player.
#include "RaceWorld.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/vehicles/VehicleAggressiveLocking.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"
#include "game/vehicles/ai/VehicleCombatManager.h"
#include "game/vehicles/collisions/VehicleToVehicleCollision.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct LockTest : testing::Test {
    RaceWorld race{3};
    AggressivenessProperties rules;

    LockTest() { // one opponent at a time, which always wants to fight
        rules.aggressiveness.assign(1, {});
        rules.aggressiveness[0].m_lockStage = LOCK_STAGES::eLOCKED;
        rules.aggressiveness[0].m_lockStagePercentage = 100;
        rules.playerProgressAggressiveness.assign(1, {.m_playerProgressPercentage = 100});
        rules.nocombatTimerAggressiveness.assign(1, {.m_noCombatTimePercentage = 100});
    }
    VehicleCombatManager& Director() { return *race.m_race->m_vehicleCombatManager; }
    void UseRules() {
        race.m_race->m_sceneData->m_aggressionData = std::make_shared<AggressivenessProperties>(rules);
        race.m_race->m_vehicleCombatManager = std::make_unique<VehicleCombatManager>(*race.m_race);
    }
    // All ride down the long straight, the third one too far away to matter.
    void Ride() {
        race.Start();
        UseRules();
        race.Hub(0).m_editorAutoControllPlayer = true;
        race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(2));
        race.RideTo(RaceWorld::BehindRamp);
    }
    // The opponent rides that far behind the player and to the right, as fast.
    void PutOpponent(float behind, float right) {
        const Pose player = race.Bike(0).GetPose();
        Body& body = *race.Hub(1).m_vehicleRigidbody;
        body.Place(player.position - player.Forward() * behind + player.Right() * right, player.rotation);
        body.SetVelocity(race.Hub(0).m_vehicleRigidbody->GetVelocity());
        race.Hub(1).m_currentCheckPoint = race.Hub(0).m_currentCheckPoint;
    }
    Vehicle* TargetOf(std::size_t bike) { return race.Hub(bike).m_targetedVehicleForLocking; }
};

struct PicturesTest : LockTest, testing::WithParamInterface<int> {};

TEST_P(PicturesTest, AnOpponentComesAlongsideRiderLevelWithRider) {
    const int pictures = GetParam();
    {
        Ride();
        PutOpponent(15, 3); // the two may have met on the way
        ASSERT_TRUE(race.StepUntil([&] { return !race.Hub(1).m_isInMeleeAttackRange; }, 1));
        PutOpponent(6, 3);
        float seconds = 0;
        for (; !race.Hub(1).m_isInMeleeAttackRange && seconds < 10; seconds += 1.0f / static_cast<float>(pictures))
            race.Step(1, 1.0 / pictures);
        EXPECT_NEAR(seconds, 0.4f, 0.1f) << pictures;
        race.Step(pictures, 1.0 / pictures);
        EXPECT_EQ(TargetOf(1), &race.Bike(0));
        EXPECT_EQ(TargetOf(0), &race.Bike(1));
        EXPECT_EQ(race.Hub(1).m_targetOnSide, SIDE::eLEFT_SIDE);
        const Pose player = race.Bike(0).GetPose();
        const Vec3 way = race.Bike(1).m_bikeLeftPoint->GetWorldPose().position -
                         race.Bike(0).m_bikeLeftPoint->GetWorldPose().position;
        EXPECT_NEAR(glm::dot(way, player.Forward()), 0, 0.25f) << pictures;
        EXPECT_NEAR(glm::dot(way, player.Right()), 1.05f, 0.2f) << pictures;
    }
}

INSTANTIATE_TEST_SUITE_P(ASecond, PicturesTest, testing::Values(30, 60, 144));

TEST_F(LockTest, OnlyWhoeverIsSentGoesForThePlayer) {
    rules.aggressiveness[0].m_numberOfAICanTarget = 0;
    Ride();
    PutOpponent(4, 2);
    race.Step(20);
    EXPECT_EQ(TargetOf(1), nullptr);
    EXPECT_EQ(TargetOf(0), &race.Bike(1)) << "the player may choose it all the same";
}

TEST_F(LockTest, WhatPartsRiders) {
    Ride();
    VehicleAggressiveLocking& lock = *race.Hub(1).m_vehicleAggressiveLocking;
    const struct {
        const char* name;
        std::function<void()> happens;
        float seconds;
    } cases[] = {
        {"the brake", [&] { lock.OnBrakePressed(); }, 0.5f},
        {"a kick", [&] { lock.OnGotKicked(); }, 2},
        {"an ability", [&] { lock.OnAbilityPerformed(); }, 2},
        {"a fall soon after a kick", [&] { lock.OnGotKicked(), lock.OnVehicleFall(); }, 10},
        {"a boost", [&] { race.Hub(1).m_isBoostActive = true; }, 0.02f},
    };
    for (const auto& [name, happens, seconds] : cases) {
        PutOpponent(4, 0);
        race.Step(5);
        ASSERT_EQ(TargetOf(1), &race.Bike(0)) << name;
        happens();
        float passed = 0;
        for (; passed < 12; passed += 0.02f) {
            PutOpponent(4, 0);
            race.Step(1);
            race.Hub(1).m_isBoostActive = false;
            if (TargetOf(1)) break;
            EXPECT_FALSE(race.Hub(1).m_isInMediumAttackRange) << name;
        }
        EXPECT_NEAR(passed, seconds, 0.1f) << name;
    }
}

TEST_F(LockTest, ATouchPartsTwoWhoOnlyMeetNotTwoWhoFight) {
    Ride();
    Contact touch;
    touch.body = race.Hub(1).m_vehicleRigidbody;
    const auto canLockAfterTouch = [&](bool isFought) {
        PutOpponent(4, 2);
        race.Step(5);
        if (!isFought) race.Hub(1).BreakLocking();
        if (TargetOf(0)) race.Hub(0).BreakLocking(); // the player targets somebody else
        race.Hub(0).m_vehicleToVehicleCollision->OnCollisionEnter(touch);
        race.Hub(0).m_vehicleToVehicleCollision->OnCollisionStay(touch);
        race.Step(1);
        EXPECT_EQ(race.Hub(0).m_isVehToVehCollisionEffectActive, !isFought) << "slides aside";
        return race.Hub(0).m_canLock;
    };
    EXPECT_TRUE(canLockAfterTouch(true));
    EXPECT_FALSE(canLockAfterTouch(false));
}

TEST_F(LockTest, WhoeverIsHeldRidesAtTheHoldersSideUntilItIsOut) {
    Ride();
    PutOpponent(2, 1.5f);
    race.Step(5);
    ASSERT_EQ(TargetOf(0), &race.Bike(1));
    race.Hub(0).EnableControllOpponentVehicle({0.3f, 0, 0});
    for (int i = 0; i < 50; ++i) {
        race.Step(1);
        const Vec3 way = race.Bike(1).GetPosition() - race.Bike(0).GetPosition();
        EXPECT_NEAR(glm::dot(way, race.Bike(0).GetPose().Right()), 1.35f, 0.3f);
    }
    race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(0));
    race.Step(1);
    EXPECT_FALSE(race.Hub(1).m_isControlledByTargetVehicle);
    EXPECT_EQ(TargetOf(1), nullptr);
}

// One lap with an opponent held all the time, through bends, over ramps and along walls, which could part the two.
TEST(HoldTest, WhoeverIsHeldStaysWithinReachAllAroundEachTrack) {
    for (const char* track : {"Arena2", "Desert1", "Desert2", "SprintLevel2_Night"})
        for (const int pictures : {30, 50})
            for (const float side : {-1.0f, 1.0f}) {
                RaceWorld race(2, 99, track);
                race.Start();
                race.Hub(0).m_editorAutoControllPlayer = true;
                // On the racing line: islands leave room for both there.
                race.Bike(0).m_vehicleAI_InputManager->m_distanceLimit = 0;
                for (const std::size_t bike : {0, 1})
                    race.Bike(bike).m_playerCharacter->StopAutoPunch(); // as in a move
                race.Step(200);
                const Pose holder = race.Bike(0).GetPose();
                race.Hub(1).m_vehicleRigidbody->Place(holder.ToWorld({side * 1.3f, 0, 0}), holder.rotation);
                race.Hub(1).m_currentCheckPoint = race.Hub(0).m_currentCheckPoint;
                race.Hub(0).SetTargetVehicle(race.Bike(1));
                race.Hub(0).EnableControllOpponentVehicle({0.25f, 0, 0});
                int all = 0, away = 0;
                for (; race.Hub(0).m_currentLapCount < 2 && all < 90 * pictures; ++all) {
                    for (const std::size_t bike : {0, 1}) race.Hub(bike).m_vehicleHealth->m_health = 100;
                    race.Step(1, 1.0 / pictures);
                    if (!race.Hub(1).m_isControlledByTargetVehicle) break;
                    const Vec3 way = race.Bike(0).GetPose().ToLocal(race.Bike(1).GetPosition());
                    away += glm::distance(way, {side * 1.3f, 0, 0}) > 0.5f;
                }
                EXPECT_TRUE(race.Hub(1).m_isControlledByTargetVehicle) << track << ", " << pictures;
                EXPECT_LT(away, all / 50) << track << ", " << pictures << ", of " << all;
            }
}

TEST_F(LockTest, TheDirectorsLevelFollowsProgressAndPeace) {
    rules.aggressiveness.assign(7, {});
    for (int i = 0; i < 7; ++i) rules.aggressiveness[static_cast<std::size_t>(i)].m_numberOfAICanTarget = i;
    rules.playerProgressAggressiveness = {{100, LEVELS_TYPES::eLEVEL_2, LEVELS_TYPES::eLEVEL_19},
                                          {50, LEVELS_TYPES::eLEVEL_2, LEVELS_TYPES::eLEVEL_5}};
    rules.nocombatTimerAggressiveness = {{100, LEVELS_TYPES::eLEVEL_9}, {50, LEVELS_TYPES::eLEVEL_0}};
    race.Start();
    UseRules();
    const struct {
        float progress, peace;
        int level;
    } cases[] = {{50, 10, 2}, {50, 30, 5}, {51, 30, 6}, {51, 45, 6}};
    for (const auto& [progress, peace, level] : cases) {
        Director().m_playerProgressPercentage = progress;
        Director().m_noCombatTimer = peace;
        Director().FixedUpdateCombatManager();
        EXPECT_EQ(Director().GetCurrentAggressiveness().m_numberOfAICanTarget, level) << progress << ", " << peace;
    }
    EXPECT_EQ(Director().m_noCombatTimer, 30);
    Director().PlayerPerformedPunchOrKick(race.Bike(1)); // not the player's
    Director().PlayerPerformedPunchOrKick(race.Bike(0));
    EXPECT_EQ(Director().m_noCombatTimer, 28);
    Director().m_noCombatTimer = 4;
    Director().PlayerTakenAbility(race.Bike(0));
    EXPECT_EQ(Director().m_noCombatTimer, 0);
    EXPECT_EQ(Director().m_playerAbilityTakeCooldown, 10);
}

} // namespace
