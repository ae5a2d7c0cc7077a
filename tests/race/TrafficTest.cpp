// Traffic starts when the player comes near, keeps to its lane, reacts to hits, and is removed completely.
#include "engine/physics/Wheel.h"
#include "game/race/items/DynamicVehicleDataScriptableObject.h"
#include "game/race/items/ObstacleNonBreakableDynamic.h"
#include "game/race/items/ObstacleVehicleManager.h"
#include "game/race/items/ObstacleVehicleMove.h"
#include "game/race/items/ObstacleVehicleMovement.h"
#include "game/race/items/SO_ObstaclesInfoID.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

#include <utility>

using namespace engine;

namespace {

using Type = DYNAMIC_OBSTACLS_TYPES;
using Behave = DYNAMIC_OBSTACLE_COLLISION_BEHAVE;
constexpr int Trigger = 10;

class Traffic {
public:
    explicit Traffic(std::vector<SpawnPointContainer> vehicles, int racers = 1, const std::string& track = "Arena2",
                     std::vector<ObstacleRow> obstacles = {})
        : race(racers, 3, track) {
        DynamicVehicleDataScriptableObject set{{Type::TEMPO, Type::CAR}, {{Trigger, false, std::move(vehicles)}}};
        race.m_race->m_sceneData->m_dynamicVehicleObstacleData =
            std::make_shared<const DynamicVehicleDataScriptableObject>(std::move(set));
        if (!obstacles.empty())
            race.m_race->m_sceneData->m_obstacleData =
                std::make_shared<const SO_ObstaclesInfoID>(SO_ObstaclesInfoID{.obstacles = std::move(obstacles)});
        race.Start();
    }
    ObstacleVehicleManager& Manager() { return *race.m_race->m_obstacleVehicleManager; }
    CheckPoint& At(int checkPoint) {
        return *race.m_race->m_checkPointParent->m_checkPointsList.at(static_cast<std::size_t>(checkPoint));
    }
    std::size_t Count() { return Manager().m_activeObstacleVehicles.size(); }
    ObstacleVehicleMovement& SetOff() {
        Manager().OnPlayerCheckPointChange(&At(Trigger));
        race.Step(1);
        return *Manager().m_activeObstacleVehicles.at(0);
    }
    void Ram(ObstacleVehicleMovement& vehicle) { // from behind
        const Pose pose = vehicle.GetObject().GetWorldPose();
        Body& bike = *race.Bike().GetObject().Get<Body>();
        bike.Place(pose.position - pose.Forward() * 8.0f + Vec3(0, 0.5f, 0), pose.rotation);
        bike.SetVelocity(pose.Forward() * 60.0f);
        ASSERT_TRUE(race.StepUntil([this] { return race.Hub().m_didHitObstacle; }, 0.3));
    }

    RaceWorld race;
};

TEST(TrafficTest, SetsOffWhereWhenAndAsTheTrackSays) {
    Traffic traffic(
        {{.m_obstacleVehiclesToSpawn = Type::CAR, .m_spawnPointOffsetFromTriggerCP = 4},
         {.m_obstacleVehiclesToSpawn = Type::BUS, .m_spawnPointOffsetFromTriggerCP = -3, .m_delayOnSpawning = 1},
         {.m_obstacleVehiclesToSpawn = Type::CAR, .m_spawnPointOffsetFromTriggerCP = 9, .m_delayOnSpawning = 2}});
    traffic.Manager().OnPlayerCheckPointChange(&traffic.At(Trigger + 1));
    traffic.race.Step(10);
    EXPECT_EQ(traffic.Count(), 0u) << "nothing is to come there";
    ObstacleVehicleMovement& car = traffic.SetOff();
    EXPECT_EQ(car.m_obstacleVehicleType, Type::CAR);
    EXPECT_EQ(car.m_currentCheckPoint, &traffic.At(Trigger + 4));
    traffic.race.Step(45);
    EXPECT_EQ(traffic.Count(), 1u);
    traffic.race.Step(10);
    ASSERT_EQ(traffic.Count(), 2u);
    const ObstacleVehicleMovement& bus = *traffic.Manager().m_activeObstacleVehicles[1];
    EXPECT_EQ(bus.m_obstacleVehicleType, Type::TEMPO) << "the track has no bus";
    EXPECT_EQ(bus.m_currentCheckPoint, &traffic.At(Trigger - 3));
    traffic.race.Step(50);
    EXPECT_EQ(traffic.Count(), 3u);
}

TEST(TrafficTest, KeepsToItsLaneRoundEveryTrackBothWays) {
    constexpr float Lane = -6, MostAside = 5.5f; // metres; checkpoints are straight where roads bend
    for (const std::string& file : ListFiles(GameFolder() + "assets/tracks", ".json"))
        for (const bool isOpposite : {false, true}) {
            SCOPED_TRACE(file + (isOpposite ? " against the race" : ""));
            Traffic traffic({{.m_obstacleVehiclesToSpawn = Type::CAR,
                              .m_isOppositDirection = isOpposite,
                              .m_spawnLaneOffsetFromCenter = Lane}},
                            1, file.substr(0, file.rfind('.')));
            traffic.race.m_race->m_playerInputManager->BreakButtonPressed();
            ObstacleVehicleMovement& car = traffic.SetOff();
            car.m_resetCPOffsetFromPlayer = 10000; // it is never reset
            const CheckPoint* start = car.m_currentCheckPoint;
            bool hasLeft = false;
            float worst = 0, slowest = 100;
            for (int step = 0; step < 50 * 200 && !(hasLeft && car.m_currentCheckPoint == start); ++step) {
                traffic.race.Step(1);
                hasLeft |= car.m_currentCheckPoint != start;
                const CheckPoint& here = *car.m_currentCheckPoint;
                worst = std::max(
                    worst, std::abs(here.m_verticlePlane.Distance(car.GetObject().GetWorldPose().position) + Lane));
                slowest = std::min(slowest, car.CURRENT_SPEED());
            }
            EXPECT_EQ(car.m_currentCheckPoint, start);
            EXPECT_LT(worst, MostAside);
            EXPECT_GT(slowest, 12) << "it was put back or stopped";
        }
}

TEST(TrafficTest, BrakesOrStopsForGoodWhenItIsHit) {
    for (const Behave behave : {Behave::DRIVE_STRIGHT, Behave::BRAKE_AND_DRIVE, Behave::DIVERT_TO_SIDEWALL_AND_STAY}) {
        SCOPED_TRACE(ToName(behave));
        Traffic traffic({{.m_obstacleVehiclesToSpawn = Type::CAR,
                          .m_spawnPointOffsetFromTriggerCP = 2,
                          .m_collisionBehaviourType = behave}});
        ObstacleVehicleMovement& car = traffic.SetOff();
        traffic.Ram(car);
        EXPECT_EQ(car.m_brakeLights->IsActive(), behave != Behave::DRIVE_STRIGHT);
        traffic.race.Step(50 * 6);
        const bool stays = behave == Behave::DIVERT_TO_SIDEWALL_AND_STAY;
        EXPECT_EQ(car.CURRENT_SPEED() < 1, stays);
        const float aside = car.m_currentCheckPoint->m_verticlePlane.Distance(car.GetObject().GetWorldPose().position);
        EXPECT_LT(std::abs(aside), 16) << "the wall holds it";
        EXPECT_EQ(car.m_brakeLights->IsActive(), stays);
    }
}

TEST(TrafficTest, StandsStillWhileTheRaceIsPaused) {
    Traffic traffic({{.m_obstacleVehiclesToSpawn = Type::CAR}});
    const ObstacleVehicleMovement& car = traffic.SetOff();
    traffic.race.m_race->OnGamePause();
    traffic.race.Step(2);
    const Vec3 place = car.GetObject().GetWorldPose().position;
    traffic.race.Step(50);
    EXPECT_LT(glm::distance(car.GetObject().GetWorldPose().position, place), 0.01f);
    traffic.race.m_race->OnGameResume();
    traffic.race.Step(10);
    EXPECT_GT(car.CURRENT_SPEED(), 20) << "as fast as before";
}

TEST(TrafficTest, KnocksAwayWhatGivesWay) {
    constexpr float Lane = 4;
    Traffic traffic({{.m_obstacleVehiclesToSpawn = Type::CAR, .m_spawnLaneOffsetFromCenter = Lane}}, 1, "Arena2",
                    {{.what = "FLY_TRAFIC_CONE", .at = 350, .right = Lane}});
    const auto& cones = traffic.At(14).m_allObstaclesOnCheckPoint;
    ASSERT_EQ(cones.size(), 1u);
    const Collider& cone = *cones.front()->GetObject().Get<Collider>();
    traffic.SetOff();
    EXPECT_TRUE(cone.IsEnabled());
    EXPECT_TRUE(traffic.race.StepUntil([&] { return !cone.IsEnabled(); }, 5)); // the player is not there yet
}

// Vehicles don't look out for ramps, nor for what stands on the first checkpoints of their way.
TEST(TrafficTest, TheLanesOfAllSetsAreClear) {
    constexpr int FirstOnes = 3, WholeWay = 12; // checkpoints
    constexpr float Room = 3.5f;                // metres from the middle of the lane
    struct Hurdle {
        std::string what;
        float at, right, halfWidth;
        int reach; // checkpoints on which it matters
    };
    for (const std::string& file : ListFiles(GameFolder() + "assets/tracks", ".json")) {
        const std::string track = file.substr(0, file.rfind('.'));
        RaceWorld race(1, 1, track);
        SceneData& scene = *race.m_race->m_sceneData;
        RaceModeConfigureData sets;
        sets.dynamic_obj_id = track, sets.static_obj_id = track + "_Hard"; // with all that the lighter ones have
        scene.AssignTrackConfigParam(sets);
        race.Start();
        std::vector<Hurdle> hurdles;
        for (const TrackRampData& ramp : LoadTrackLayout(track).ramps)
            hurdles.push_back({"the track's ramp", ramp.at, ramp.right, ramp.width / 2, WholeWay});
        for (const ObstacleRow& row : scene.m_obstacleData->obstacles) {
            if (row.what == "RAMP") hurdles.push_back({row.what, row.at, row.right, 2.75f, WholeWay});
            if (row.what.starts_with("NBS_")) hurdles.push_back({row.what, row.at, row.right, 0, FirstOnes});
        }
        const CheckPointParent& road = *race.m_race->m_checkPointParent;
        const int count = static_cast<int>(road.m_checkPointsList.size());
        for (const auto& point : scene.m_dynamicVehicleObstacleData->m_triggerPointsContainer)
            for (const SpawnPointContainer& vehicle : point.m_spawnPointContainer)
                for (const Hurdle& hurdle : hurdles) {
                    const int start = point.m_triggerPointCPIndex + vehicle.m_spawnPointOffsetFromTriggerCP,
                              place = road.GetPlace(hurdle.at, hurdle.right).checkPoint->m_obstacleCPIndex,
                              way = vehicle.m_isOppositDirection ? start - place : place - start;
                    EXPECT_TRUE((way + 2 * count) % count >= hurdle.reach ||
                                std::abs(hurdle.right - vehicle.m_spawnLaneOffsetFromCenter) > hurdle.halfWidth + Room)
                        << track << ": " << ToName(vehicle.m_obstacleVehiclesToSpawn) << " of checkpoint "
                        << point.m_triggerPointCPIndex << " meets " << hurdle.what << " at " << hurdle.at;
                }
    }
}

TEST(TrafficTest, ATracksOwnVehicleIsAlwaysAheadOfThePlayer) {
    TrackLayout layout = LoadTrackLayout("Arena2");
    layout.cruisers = {"TEMPO"};
    DefineTemplate("Scenes/ArenaWithVan", MakeTrack("Arena2", layout));
    RaceWorld race(1, 3, "ArenaWithVan");
    race.Start();
    const ObstacleVehicleMove& van = *race.m_world.FindFirst<ObstacleVehicleMove>();
    const auto getLead = [&] {
        return (van.m_currentCheckPoint->m_listIndex - race.Hub().m_currentCheckPoint->m_listIndex + 68) % 68;
    };
    EXPECT_GE(getLead(), van.m_spawnCPOffsetFromPlayerMinRange);
    EXPECT_LE(getLead(), van.m_spawnCPOffsetFromPlayerMaxRange);
    EXPECT_TRUE(race.StepUntil([&] { return van.CURRENT_SPEED() > 15; }));
    race.Bike().m_isAI = true;
    int lead = getLead();
    const auto hasJumped = [&] {
        const int before = std::exchange(lead, getLead());
        return before > 68 - 10 && lead < 40;
    };
    EXPECT_TRUE(race.StepUntil(hasJumped)) << "and again, each time it is passed";
}

TEST(TrafficTest, LeavesNoTraceWhenItGoes) {
    Traffic traffic({{.m_spawnPointOffsetFromTriggerCP = 0}}, 2);
    ObstacleVehicleMovement& van = traffic.SetOff();
    const auto isListed = [&] {
        return std::ranges::any_of(
            traffic.race.m_race->m_checkPointParent->m_checkPointsList,
            [](const auto& checkPoint) { return !checkPoint->m_runTimeDynamicObsOnCheckPoint.empty(); });
    };
    EXPECT_TRUE(isListed());
    VehicleUpdater &player = traffic.race.Hub(0), &opponent = traffic.race.Hub(1);
    opponent.m_currentCheckPoint = player.m_currentCheckPoint = &traffic.At(Trigger + 1);
    EXPECT_TRUE(traffic.Manager().VehicleRespawnCollisionCheck(opponent)) << "an opponent waits until it is gone";
    EXPECT_FALSE(traffic.Manager().VehicleRespawnCollisionCheck(player)) << "the player's way is cleared";
    EXPECT_EQ(traffic.Count(), 0u);
    EXPECT_FALSE(isListed());
    EXPECT_EQ(&traffic.SetOff(), &van) << "it is used again";
    player.m_currentCheckPoint = &traffic.At(Trigger + van.m_resetCPOffsetFromPlayer + 10);
    traffic.Manager().UpdateObstacleManager();
    EXPECT_EQ(traffic.Count(), 0u) << "left behind";
    EXPECT_FALSE(isListed());
}

} // namespace
