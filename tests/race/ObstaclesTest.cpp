// Sets of obstacles: only those near the player exist, some give way when hit, and their objects are reused.
#include "engine/physics/Ground.h"
#include "engine/storage/GameFile.h"
#include "game/race/EnvironmentManager.h"
#include "game/race/GameEventManager.h"
#include "game/race/items/LoosePart.h"
#include "game/race/items/ObstacleBreakableStatic.h"
#include "game/race/items/ObstacleFlyAway.h"
#include "game/race/items/ObstacleNonBreakableStatic.h"
#include "game/race/items/ObstacleTemplates.h"
#include "game/race/items/SO_ObstaclesInfoID.h"
#include "game/tracks/TrackLine.h"
#include "game/vehicles/VehicleSensor.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

using namespace engine;

namespace {

struct ObstaclesTest : testing::Test {
    RaceWorld race{2};

    void StartWith(std::vector<ObstacleRow> rows) {
        race.m_race->m_sceneData->m_obstacleData = std::make_shared<SO_ObstaclesInfoID>(SO_ObstaclesInfoID{
            .obstaclePlacementOffset = 10, .obstaclePoolingOffset = 3, .obstacles = std::move(rows)});
        race.Start();
    }
    CheckPoint& At(int index) {
        return *race.m_race->m_checkPointParent->m_checkPointsList.at(static_cast<std::size_t>(index));
    }
    // The player's checkpoint alone decides which obstacles exist.
    void PutPlayerAt(int index) {
        race.Hub().m_currentCheckPoint = &At(index);
        GameEventManager::Instance().OnPlayerCPChangedFront();
    }
    std::set<int> Dressed() {
        std::set<int> dressed;
        for (const auto& checkPoint : race.m_race->m_checkPointParent->m_checkPointsList)
            if (!checkPoint->m_allObstaclesOnCheckPoint.empty()) dressed.insert(checkPoint->m_obstacleCPIndex);
        return dressed;
    }
};

// One on every second checkpoint.
std::vector<ObstacleRow> AlongTheTrack(const std::string& what) {
    return {{.what = what, .at = 30, .right = 9, .count = 30, .gap = 50}};
}

TEST_F(ObstaclesTest, StandInAWindowThatFollowsThePlayer) {
    StartWith(AlongTheTrack("NBS_FIRE_HYDRANT"));
    const std::set<int> atStart = Dressed();
    ASSERT_FALSE(atStart.empty());
    const int start = race.Hub().m_currentCheckPoint->m_obstacleCPIndex, count = race.m_race->m_totalCheckPoints;
    for (const int index : atStart) EXPECT_LE((index - start + count) % count, 10);

    PutPlayerAt(20);
    GameEventManager::Instance().OnPlayerCPChangedFront(); // a superfluous event
    for (const int index : Dressed()) EXPECT_TRUE(index > 17 && index <= 30) << index;
    EXPECT_GE(Dressed().size(), 6u);
    for (const auto& checkPoint : race.m_race->m_checkPointParent->m_checkPointsList)
        EXPECT_EQ(checkPoint->m_staticObstaclesOnCheckPoint.size(), checkPoint->m_allObstaclesOnCheckPoint.size())
            << "riders dodge what stands there, and nothing else";

    const std::set<int> before = Dressed();
    PutPlayerAt(18);
    EXPECT_EQ(Dressed(), before) << "nothing changes behind one's back";
    PutPlayerAt(20);
    EXPECT_EQ(Dressed(), before);
}

TEST_F(ObstaclesTest, NobodyComesBackRightBeforeATruck) {
    StartWith({{.what = "NBS_DELIVERY_TRUCK", .at = 320}});
    const int truck = race.m_race->m_checkPointParent->GetPlace(320, 0).checkPoint->m_obstacleCPIndex;
    for (const int steps : {2, 3}) {
        race.Hub().m_currentCheckPoint = &At(truck - 3);
        race.Hub().m_vehicleSensor->IncrementCPByCount(steps);
        EXPECT_EQ(race.Hub().m_currentCheckPoint->m_obstacleCPIndex, truck + 1);
    }
}

TEST_F(ObstaclesTest, BreakUnderABikeAndAreWholeAtTheirNextPlace) {
    StartWith({{.what = "BS_CRATE", .at = 300, .right = -9, .count = 19, .step = 1}});
    race.Bike(1).GetObject().SetActive(false); // he might push the player past them
    CheckPoint& there = *race.m_race->m_checkPointParent->GetPlace(300, 0).checkPoint;
    int heard = 0;
    race.Bike().hitWithObstacle.Add(race.m_race.Get(), [&heard] { ++heard; });
    const float repair = race.Hub().m_totalVehicleRepairDamageTaken;
    ASSERT_TRUE(race.StepUntil([&] { return heard > 0; })) << "a row across the road";
    race.Step(1);
    EXPECT_GE(race.Hub().m_totalVehicleRepairDamageTaken, repair + 2);
    EXPECT_GT(race.Hub().m_ObstacleSpeedReduction, 0);
    EXPECT_EQ(race.Bike().m_vehicleCurrentState, VEHICLE_STATE::eRACE) << "what breaks throws nobody over";

    const auto countBroken = [&there] {
        return std::ranges::count_if(there.m_allObstaclesOnCheckPoint, [](const auto& obstacle) {
            return !FindNamed(obstacle->GetObject(), "Model").IsActive();
        });
    };
    EXPECT_GT(countBroken(), 0);
    const Ref<Obstacle> crate = there.m_allObstaclesOnCheckPoint.front();
    PutPlayerAt(there.m_obstacleCPIndex + 20);
    EXPECT_FALSE(crate->GetObject().IsActive());
    PutPlayerAt(there.m_obstacleCPIndex - 11);
    PutPlayerAt(there.m_obstacleCPIndex - 10);
    EXPECT_EQ(there.m_allObstaclesOnCheckPoint.size(), 19u);
    EXPECT_EQ(countBroken(), 0);
}

TEST_F(ObstaclesTest, AKnockedConeThatIsSoonUsedAgainStandsStill) {
    StartWith({{.what = "FLY_TRAFIC_CONE", .at = 100}});
    CheckPoint& there = *race.m_race->m_checkPointParent->GetPlace(100, 0).checkPoint;
    auto* cone = dynamic_cast<ObstacleFlyAway*>(there.m_allObstaclesOnCheckPoint.at(0).Get());
    ASSERT_TRUE(cone);
    const Object& thing = cone->m_thing->GetObject();
    const Vec3 place = thing.GetWorldPose().position;
    cone->OnDynamicVehicleHit({0, 0, 20});
    race.Step(10);
    EXPECT_GT(glm::length(thing.GetWorldPose().position - place), 2);
    cone->ResetObstacle();
    EXPECT_LT(glm::length(thing.GetWorldPose().position - place), 0.01f);
    race.Step(120);
    EXPECT_TRUE(thing.IsActive()) << "the old hit would hide it after two seconds";
    EXPECT_LT(glm::length(thing.GetWorldPose().position - place), 0.01f);
    cone->OnDynamicVehicleHit({0, 0, 20});
    race.Step(10);
    EXPECT_GT(glm::length(thing.GetWorldPose().position - place), 2) << "and gives way again";
}

TEST_F(ObstaclesTest, WhatIsLeftOfABrokenCrateLiesOnTheRoad) {
    StartWith({{.what = "BS_CRATE", .at = 100}});
    CheckPoint& there = *race.m_race->m_checkPointParent->GetPlace(100, 0).checkPoint;
    auto* crate = dynamic_cast<ObstacleBreakableStatic*>(there.m_allObstaclesOnCheckPoint.at(0).Get());
    ASSERT_TRUE(crate);
    const Vec3 place = crate->GetObject().GetWorldPose().position;
    race.Bike().VEHICLE_UPDATER->m_currentSpeed = 60;
    crate->OnBikeHit(race.Bike());
    race.Step(5);
    ASSERT_GT(crate->m_fragments->GetChildCount(), 1u);
    const Object& first = crate->m_fragments->GetChild(0);
    const Vec3 flying = first.GetWorldPose().position;
    race.m_race->m_isPaused = true;
    race.Step(150);
    EXPECT_EQ(first.GetWorldPose().position, flying) << "nothing moves in a pause";
    race.m_race->m_isPaused = false;
    race.Step(105);
    for (std::size_t i = 0; i < crate->m_fragments->GetChildCount(); ++i) {
        const Vec3 piece = crate->m_fragments->GetChild(i).GetWorldPose().position, up(0, 2, 0);
        GroundHit road;
        ASSERT_TRUE(FindGround(piece + up, piece - up, road));
        EXPECT_GT(piece.y, road.point.y);
        EXPECT_LT(piece.y, road.point.y + 0.85f);
        EXPECT_GT(glm::distance(piece, place), 3);
    }
}

// Sets are data: a wrong place, an unknown type or a blocked road would only be noticed in a race.
TEST(ObstacleSets, LeaveAWayOnTheirTracks) {
    constexpr float FreeWidth = 8; // metres that fixed obstacles must leave free
    const std::string folder = "assets/VehicleScriptableDataDifficulty/Z_Static_Obs_IDs/";
    DefineObstacles();
    for (const std::string& file : ListFiles(GameFolder() + folder, ".json")) {
        SCOPED_TRACE(file);
        const std::string track = file.substr(0, file.rfind('_'));
        ASSERT_TRUE(HasTrackLayout(track));
        const TrackLayout layout = LoadTrackLayout(track);
        const TrackLine line(layout);
        for (const ObstacleRow& row : ReadGameFile<SO_ObstaclesInfoID>(folder + file).obstacles) {
            ASSERT_TRUE(FindTemplate(ObstaclePath(row.what))) << row.what;
            for (int i = 0; i < row.count; ++i) {
                const float moved = static_cast<float>(i), at = row.at + moved * row.gap,
                            right = row.right + moved * row.step, road = line.GetRoad(at);
                EXPECT_LE(std::abs(right), road) << row.what << " at " << at << " stands beside the road";
                EXPECT_TRUE(!row.what.starts_with("NBS_") || road + std::abs(right) - 2 >= FreeWidth)
                    << row.what << " at " << at;
                for (const TrackRampData& ramp : layout.ramps)
                    EXPECT_FALSE(at > ramp.at - 20 && at < ramp.at + ramp.length * 1.7f + ramp.top + 20 &&
                                 std::abs(right - ramp.right) < ramp.width / 2 + 5)
                        << row.what << " at " << at << " stands on a ramp";
                for (const TrackIsland& island : layout.islands)
                    EXPECT_FALSE(at > island.at - 20 && at < island.at + island.length + 5 &&
                                 std::abs(right - island.right) < island.width / 2 + 1)
                        << row.what << " at " << at << " stands in an island";
            }
        }
    }
}

} // namespace
