// Hitting obstacles, falling, and returning to the road.
#include "RaceWorld.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Collider.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/race/items/ObstacleNonBreakableDynamic.h"
#include "game/race/items/ObstacleNonBreakableStatic.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct FallTest : testing::Test {
    RaceWorld race{2};
    FallTest() {
        race.Start();
        race.RideTo(RaceWorld::BehindRamp);
    }
    bool WaitFor(VEHICLE_STATE state, double seconds, std::size_t bike = 0) {
        return race.StepUntil([&] { return race.Bike(bike).m_vehicleCurrentState == state; }, seconds);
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
        ASSERT_TRUE(race.StepUntil([&] { return race.Hub(bike).m_didHitObstacle; }, 0.6));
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
    EXPECT_TRUE(race.StepUntil([&] { return hub.m_allowdMaxSpeed > race.Bike().m_maxSpeed * 0.98f; }, 8));
}

struct TruckTest : FallTest, testing::WithParamInterface<std::size_t> {};

TEST_P(TruckTest, ATruckThrowsTheBikeOverUntilItComesBackFartherOn) {
    const std::size_t bike = GetParam();
    VehicleUpdater& hub = race.Hub(bike);
    race.RideTo(RaceWorld::BehindRamp, bike);
    RunInto(bike, OBSTACLE_TYPE_OBJECT::NBS_GENERIC_TRUCK);
    EXPECT_EQ(race.Bike(bike).m_vehicleCurrentState, VEHICLE_STATE::eFALL);
    EXPECT_TRUE(race.StepUntil([&] { return race.Bike(bike).GetPose().Up().y < 0.5f; }, 1.4)) << "topples over";
    int there = 0; // where it lies, and how high above the road
    float height = 0;
    const auto isOver = [&] {
        if (race.Bike(bike).m_vehicleCurrentState != VEHICLE_STATE::eFALL) return true;
        there = hub.m_currentCheckPoint->m_ingameListIndex;
        height = race.Bike(bike).GetPosition().y - hub.m_currentCheckPoint->m_cpTranform.position.y;
        return false;
    };
    ASSERT_TRUE(race.StepUntil(isOver, 1.6));
    EXPECT_GT(height, -0.5f);
    const auto isBack = [&] {
        return hub.m_currentCheckPoint->m_ingameListIndex == there + 3 && race.Bike(bike).GetPose().Up().y > 0.95f;
    };
    EXPECT_TRUE(race.StepUntil(isBack, 0.2));
    EXPECT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 2.4, bike));
    EXPECT_TRUE(race.StepUntil([&] { return hub.m_currentSpeed > 60; }, 2.4));
    EXPECT_EQ(hub.m_respawnCount, 1);
}

INSTANTIATE_TEST_SUITE_P(OfPlayerAndOpponent, TruckTest, testing::Values(0, 1));

TEST_F(FallTest, AnEliminatedBikeRollsOut) {
    race.m_race->m_allVehicleHelper->EliminateVehicle(race.Bike(1));
    EXPECT_TRUE(race.StepUntil([&] { return glm::length(race.Hub(1).m_vehicleRigidbody->GetVelocity()) < 1; }, 8));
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
    ASSERT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 5));
    ASSERT_TRUE(race.StepUntil([&] { return !race.Hub().m_isInAir; }, 1));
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
    for (const std::size_t bike : {0, 1}) {
        EXPECT_TRUE(WaitFor(VEHICLE_STATE::eRACECOMPLETE, 4, bike)) << bike;
        EXPECT_GT(race.Bike(bike).GetPose().Up().y, 0.95f) << bike;
    }
}

TEST_F(FallTest, APauseHoldsABikeThatComesBack) {
    race.Hub().ResetVehicleToCurrentCP();
    race.m_race->m_playerInputManager->ResetPressed();
    ASSERT_TRUE(WaitFor(VEHICLE_STATE::eRESPAWNEFFECT, 0.3));
    race.m_race->OnGamePause();
    race.Step(100);
    EXPECT_TRUE(race.Hub().m_isBikeRespawnEffect);
    race.m_race->OnGameResume();
    EXPECT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 2));
}

TEST_F(FallTest, NeitherAPauseNorAFallCountsAsTheWrongWay) {
    const Pose pose = race.Bike().GetPose();
    race.Hub().PlaceOnTrack({pose.position, pose.rotation * AngleAxis(180, {0, 1, 0})});
    ASSERT_TRUE(race.StepUntil([&] { return race.m_race->m_isplayerWrongTurn; }, 2));
    race.m_race->OnGamePause();
    race.Step(300);
    EXPECT_FALSE(race.m_race->m_playerInputManager->m_resetPressed) << "he would be put back as soon as he goes on";
    race.m_race->OnGameResume();
    race.Step(2);
    race.Hub().BikeFall();
    race.Step(300);
    EXPECT_FALSE(race.m_race->m_playerInputManager->m_resetPressed) << "he would be put back twice";
    race.Hub().m_bikeFallTimerEnable = true;
    EXPECT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 4));
    EXPECT_EQ(race.Hub().m_respawnCount, 1);
}

TEST_F(FallTest, WhoeverWasPutBackMayTurnRoundAgain) {
    const auto turnRound = [this] {
        const Pose pose = race.Bike().GetPose();
        race.Hub().PlaceOnTrack({pose.position, pose.rotation * AngleAxis(180, {0, 1, 0})});
        race.Hub().m_currentSpeed = 0;
    };
    turnRound();
    ASSERT_TRUE(WaitFor(VEHICLE_STATE::eRESPAWNEFFECT, 6));
    ASSERT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 3));
    turnRound();
    race.Step(50);
    EXPECT_EQ(race.Hub().m_respawnCount, 1);
}

TEST_F(FallTest, AnOpponentWhoComesBackBlinksAndIsThenSeenAgain) {
    const MeshRenderer& rider = *race.Bike(1).m_playerCharacter->mCharacterRenderer;
    race.Hub(1).BikeFall();
    race.Hub(1).m_bikeFallTimerEnable = true;
    ASSERT_TRUE(WaitFor(VEHICLE_STATE::eRACE, 5, 1));
    int hidden = 0;
    for (int i = 0; i < 95; ++i, race.Step(1)) hidden += !rider.m_isVisible;
    EXPECT_NEAR(hidden, 47, 10);
    race.Step(10);
    EXPECT_TRUE(rider.m_isVisible);
}

TEST_F(FallTest, WhoeverOnlyBrushesPastTrafficStaysInTheSaddle) {
    Object& car = race.m_world.NewObject("Car");
    Obstacle& traffic = car.Add<ObstacleNonBreakableDynamic>();
    const Pose bike = race.Bike().GetPose();
    for (const bool isFull : {false, true}) {
        race.Hub().ObstacleCollision(traffic, {.normal = isFull ? -bike.Forward() : bike.Right()});
        EXPECT_EQ(race.Bike().m_vehicleCurrentState == VEHICLE_STATE::eFALL, isFull);
    }
}

TEST_F(FallTest, AKickPushesTheOtherBikeAway) {
    for (const float side : {-1.0f, 1.0f}) {
        const Pose bike = race.Bike().GetPose();
        Body& other = *race.Hub(1).m_vehicleRigidbody;
        other.Place(bike.ToWorld({side * 3, 0, 0}), bike.rotation);
        other.SetVelocity(race.Hub().m_vehicleRigidbody->GetVelocity());
        race.Hub().BikeKickPressed(&race.Bike(1), 0.5f, 15, 1);
        race.Step(20);
        EXPECT_GT(bike.ToLocal(race.Bike(1).GetPosition()).x * side, 4) << side;
    }
}

} // namespace
