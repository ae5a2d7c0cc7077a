// Riders who race side by side: blows, falls and the way back.
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/combat/body/RiderRig.h"
#include "game/race/GameEventManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using Vask_Combat::Character;
using enum Vask_Combat::Character::CharacterState;

namespace {

struct RiderFightTest : testing::Test {
    RaceWorld race{2};
    Character &player, &opponent;

    RiderFightTest() : player(StartRace()), opponent(*race.Bike(1).m_playerCharacter) {}
    Character& StartRace() {
        race.Start();
        race.Step(200);
        return *race.Bike(0).m_playerCharacter;
    }
    // Side by side, each with an eye on the other.
    void Ride(int frames, float gap = 1.15f) {
        for (int i = 0; i < frames; ++i) {
            Keep(gap);
            race.Step(1);
        }
    }
    void Keep(float gap) {
        const bool isRacing = race.Bike(0).m_vehicleCurrentState == VEHICLE_STATE::eRACE &&
                              race.Bike(1).m_vehicleCurrentState == VEHICLE_STATE::eRACE;
        for (const std::size_t i : {0, 1}) {
            VehicleUpdater& hub = race.Hub(i);
            if (!hub.m_targetedVehicleForLocking) hub.SetTargetVehicle(race.Bike(1 - i));
            hub.m_targetOnSide = i == 0 ? SIDE::eRIGHT_SIDE : SIDE::eLEFT_SIDE;
            hub.m_isInMediumAttackRange = hub.m_isInMeleeAttackRange = isRacing && gap < 1.4f;
        }
        if (!isRacing) return;
        const Pose pose = race.Bike(0).GetPose();
        race.Hub(1).m_vehicleRigidbody->Place(pose.ToWorld({gap, 0, 0}), pose.rotation);
        race.Hub(1).m_vehicleRigidbody->SetVelocity(race.Hub(0).m_vehicleRigidbody->GetVelocity());
    }
};

TEST_F(RiderFightTest, WhoIsNearIsPunchedAgainAndAgainAndStrikesBack) {
    Ride(50 * 10);
    for (const std::size_t i : {0, 1}) {
        EXPECT_GE(race.Hub(i).m_punchHitCount, 2);
        EXPECT_LE(race.Hub(i).m_punchHitCount, 10);
        EXPECT_EQ(race.Hub(i).m_punchHitCount, race.Hub(1 - i).m_punchTakenCount);
    }
    Ride(50, 4);
    EXPECT_EQ(player.GetCharState(), Driving);
    EXPECT_TRUE(player.GetRig().IsResting());
}

TEST_F(RiderFightTest, AKickNeedsItsTimeAndLeavesNobodyKicking) {
    race.Bike(0).m_kickCoolDownTime = 3;
    Ride(1);
    int kicks = 0;
    for (int i = 0; i < 140; ++i) {
        player.PlayKick();
        kicks += player.GetCharState() == Kick;
        Ride(1);
    }
    EXPECT_EQ(race.Hub(0).m_kickHitCount, 1);
    EXPECT_LT(kicks, 60) << "frames";
    EXPECT_EQ(race.Hub(1).m_kickTakenTime.size(), 1u);
}

TEST_F(RiderFightTest, WhoIsKnockedOutFallsWithTheBikeAndComesBack) {
    for (Character* rider : {&opponent, &player}) {
        VehicleUpdater& hub = *rider->GetVehicle().VEHICLE_UPDATER;
        hub.m_vehicleHealth->m_health = 0;
        rider->EnableRagdoll();
        EXPECT_EQ(rider->GetCharState(), Ragdoll);
        EXPECT_EQ(rider->GetVehicle().m_vehicleCurrentState, VEHICLE_STATE::eFALL);
        race.Step(50);
        EXPECT_GT(glm::distance(rider->spine2->GetWorldPose().position, rider->GetVehicle().GetPosition()), 1);
        hub.m_vehicleHealth->m_health = 50;
        race.Step(150);
        EXPECT_EQ(rider->GetCharState(), Driving);
        EXPECT_EQ(rider->GetVehicle().m_vehicleCurrentState, VEHICLE_STATE::eRACE);
        EXPECT_LT(glm::distance(rider->spine2->GetWorldPose().position, rider->GetVehicle().GetPosition()), 1.6f);
        EXPECT_TRUE(rider->GetRig().IsResting());
    }
}

TEST_F(RiderFightTest, APausedRaceHoldsARiderInTheAir) {
    race.Hub(1).m_vehicleHealth->m_health = 0;
    opponent.EnableRagdoll();
    race.Step(10);
    race.m_race->OnGamePause();
    race.Step(3);
    const Vec3 place = opponent.spine2->GetWorldPose().position;
    race.Step(50);
    EXPECT_LT(glm::distance(opponent.spine2->GetWorldPose().position, place), 0.01f);
    race.m_race->OnGameResume();
    race.Step(10);
    EXPECT_GT(glm::distance(opponent.spine2->GetWorldPose().position, place), 1);
}

TEST_F(RiderFightTest, ARiderWhoIsTakenAwayInTheMiddleLeavesNothingBehind) {
    Ride(60);
    race.Hub(1).m_vehicleHealth->m_health = 0;
    opponent.EnableRagdoll();
    race.Step(10);
    const Ref<Object> rider = &opponent.GetObject();
    race.m_world.Destroy(race.m_world.FindFirst<AllVehicleManager>()->m_bikeParentObject);
    race.Step(1);
    EXPECT_FALSE(rider);
    EXPECT_FALSE(race.m_world.FindFirst<Character>());
    EXPECT_FALSE(race.m_world.FindFirst<Body>()) << race.m_world.FindFirst<Body>()->GetObject().m_name;
}

} // namespace
