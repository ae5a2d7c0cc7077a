// Hitting obstacles, falling, and returning to the road.
#include "RaceWorld.h"
#include "engine/physics/Collider.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/race/items/ObstacleNonBreakableStatic.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct FallTest : testing::Test {
    RaceWorld race{2};
    FallTest() {
        race.Start();
        race.Step(310); // past the ramp
    }
    // Puts an obstacle right before the bike and lets it be hit.
    void RunInto(std::size_t bike, OBSTACLE_TYPE_OBJECT type) {
        Object& block = race.m_world.NewObject("Block");
        const Pose pose = race.Bike(bike).GetPose();
        block.SetWorldPose({pose.ToWorld({0, 0.5f, 6}), pose.rotation});
        block.SetActive(false);
        BoxCollider& box = block.Add<BoxCollider>();
        box.m_layer = "ObstacleStatic";
        box.m_size = {2, 3, 1};
        block.Add<ObstacleNonBreakableStatic>().m_obstacleObjectType = type;
        block.SetActive(true);
        for (int i = 0; i < 30 && !race.Hub(bike).m_didHitObstacle; ++i) race.Step(1);
        ASSERT_TRUE(race.Hub(bike).m_didHitObstacle);
        race.m_world.Destroy(&block);
    }
};

TEST_F(FallTest, AFirmObstacleCostsSpeedHealthAndForAMomentTheSteering) {
    VehicleUpdater& hub = race.Hub();
    RunInto(0, OBSTACLE_TYPE_OBJECT::NBS_FIRE_HYDRANT);
    EXPECT_NEAR(hub.m_vehicleHealth->GetNormalizedHealth(), 0.95f, 0.001f);
    race.Step(2);
    EXPECT_LT(hub.m_allowdMaxSpeed, race.Bike().m_maxSpeed * 0.75f);
    EXPECT_EQ(std::abs(hub.m_horizontalValue), 1) << "nobody steers";
    race.Step(21);
    EXPECT_FALSE(hub.m_isObstacleCollisionTimerActive);
    hub.m_editorAutoControllPlayer = true; // or the next wall would cost speed, too
    race.Step(400);
    EXPECT_GT(hub.m_allowdMaxSpeed, race.Bike().m_maxSpeed * 0.98f);
}

TEST_F(FallTest, ATruckThrowsTheBikeOverUntilItComesBackFartherOn) {
    for (const std::size_t bike : {0, 1}) {
        VehicleUpdater& hub = race.Hub(bike);
        RunInto(bike, OBSTACLE_TYPE_OBJECT::NBS_GENERIC_TRUCK);
        EXPECT_EQ(race.Bike(bike).m_vehicleCurrentState, VEHICLE_STATE::eFALL);
        race.Step(70);
        EXPECT_LT(race.Bike(bike).GetPose().Up().y, 0.5f) << "lies on its side";
        EXPECT_GT(race.Bike(bike).GetPosition().y, hub.m_currentCheckPoint->m_cpTranform.position.y - 0.5f);
        const int before = hub.m_currentCheckPoint->m_ingameListIndex;
        race.Step(10);
        EXPECT_EQ(hub.m_currentCheckPoint->m_ingameListIndex, before + 3);
        EXPECT_GT(race.Bike(bike).GetPose().Up().y, 0.95f);
        race.Step(120);
        EXPECT_EQ(race.Bike(bike).m_vehicleCurrentState, VEHICLE_STATE::eRACE);
        EXPECT_GT(hub.m_currentSpeed, 60);
        EXPECT_EQ(hub.m_respawnCount, 1);
    }
}

TEST_F(FallTest, AnEliminatedBikeRollsOut) {
    race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(1));
    race.Step(400);
    EXPECT_LT(glm::length(race.Hub(1).m_vehicleRigidbody->GetVelocity()), 1);
}

TEST_F(FallTest, TheWreckOfWhoIsOutDoesNotSinkThroughTheRoad) {
    race.Hub(1).m_vehicleHealth->m_health = 0;
    race.Bike(1).m_playerCharacter->EnableRagdoll();
    race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(1));
    const Pose place = race.Bike(1).GetPose();
    race.Hub(1).m_vehicleRigidbody->Place(place.position - Vec3(0, 1.5f, 0), place.rotation); // as after a high jump
    race.Step(100);
    EXPECT_NEAR(race.Bike(1).GetPosition().y, place.position.y, 1);
}

TEST_F(FallTest, WhoeverFallsOutOfTheAirNeverLands) {
    int landings = 0;
    race.Bike().VEHICLE_EVENT_MANAGER->RampJumpLand.Add(&race.Bike(), [&landings] { ++landings; });
    race.Hub().m_isJumpEventTriggerd = true;
    race.Hub().BikeFall();
    race.Hub().m_bikeFallTimerEnable = true;
    race.Step(250);
    ASSERT_EQ(race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRACE);
    EXPECT_EQ(landings, 0) << "or the bike would hold its direction";
}

TEST_F(FallTest, WhoeverLiesOnTheRoadWhenTheRaceEndsGetsUp) {
    for (const std::size_t bike : {0, 1}) {
        race.Hub(bike).m_vehicleHealth->m_health = 0;
        race.Bike(bike).m_playerCharacter->EnableRagdoll();
        race.Step(20);
        race.m_race->m_allVehicleHelper->CompletedRaceVehicle(race.Bike(bike));
        EXPECT_TRUE(race.Hub(bike).m_hasCompletedRace);
    }
    race.Step(200);
    for (const std::size_t bike : {0, 1}) {
        EXPECT_EQ(race.Bike(bike).m_vehicleCurrentState, VEHICLE_STATE::eRACECOMPLETE) << bike;
        EXPECT_GT(race.Bike(bike).GetPose().Up().y, 0.95f) << bike;
    }
}

TEST_F(FallTest, APauseHoldsABikeThatComesBack) {
    race.Hub().ResetVehicleToCurrentCP();
    race.m_race->m_playerInputManager->ResetPressed();
    race.Step(15);
    ASSERT_EQ(race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRESPAWNEFFECT);
    race.m_race->OnGamePause();
    race.Step(100);
    EXPECT_TRUE(race.Hub().m_isBikeRespawnEffect);
    race.m_race->OnGameResume();
    race.Step(100);
    EXPECT_EQ(race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRACE);
}

TEST_F(FallTest, NeitherAPauseNorAFallCountsAsTheWrongWay) {
    const Pose pose = race.Bike().GetPose();
    race.Hub().PlaceOnTrack({pose.position, pose.rotation * AngleAxis(180, {0, 1, 0})});
    race.Step(100);
    ASSERT_TRUE(race.m_race->m_isplayerWrongTurn);
    race.m_race->OnGamePause();
    race.Step(300);
    EXPECT_FALSE(race.m_race->m_playerInputManager->m_resetPressed) << "he would be put back as soon as he goes on";
    race.m_race->OnGameResume();
    race.Step(2);
    race.Hub().BikeFall();
    race.Step(300);
    EXPECT_FALSE(race.m_race->m_playerInputManager->m_resetPressed) << "he would be put back twice";
    race.Hub().m_bikeFallTimerEnable = true;
    race.Step(200);
    EXPECT_EQ(race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRACE);
    EXPECT_EQ(race.Hub().m_respawnCount, 1);
}

} // namespace
