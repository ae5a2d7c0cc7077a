// The minimap shows the whole track around the player, with every bike.
#include "engine/graphics/Renderers.h"
#include "game/presentation/minimap/MiniMapController.h"
#include "game/presentation/minimap/MiniMapVehiclePrefab.h"
#include "game/presentation/minimap/VehicleMiniMapManager.h"
#include "game/race/GameEventManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class MinimapTest : public RaceWorld {
public:
    explicit MinimapTest(const std::string& track = "Arena2", RACE_MODE mode = RACE_MODE::eRACING_BRAWL)
        : RaceWorld(6, 3, track) {
        Part part("Minimap");
        part.Child("Above").Child("Lens").Add<Camera>();
        part.Child("Map").Add<Image>();
        part.Add<MiniMapController>([](MiniMapController& made) {
            made.m_minimapCamera = &FindNamed<Camera>(made.GetObject(), "Lens");
            made.m_minimapCanvas = &FindNamed(made.GetObject(), "Map");
            made.m_picture = made.m_minimapCanvas->Get<Image>();
        });
        m_parts = m_world.Instantiate(std::make_shared<const Part>(part))->Get<MiniMapController>();
        m_race->m_miniMapController = m_parts.Get();
        m_race->m_sceneData->raceMode = mode;
        SetUp();
    }
    VehicleMiniMapManager& Map() { return *m_race->m_vehicleMiniMapManager; }
    bool IsShown() const { return m_parts->m_minimapCanvas->IsActive(); }
    Ref<MiniMapController> m_parts;
};

TEST(Minimap, FollowsThePlayerFromTheCountdownToTheEnd) {
    MinimapTest race;
    EXPECT_FALSE(race.IsShown());
    GameEventManager::Instance().OnCountDownStart();
    EXPECT_TRUE(race.IsShown());
    const Vec3 player = race.Bike().GetPosition(),
               eye = race.m_parts->m_minimapCamera->GetObject().GetWorldPose().position;
    EXPECT_NEAR(eye.x, player.x, 0.01f);
    EXPECT_NEAR(eye.y, player.y + 200, 0.01f);
    race.Hub().m_currentSpeed = 75;
    race.Map().FixedUpdateMiniMap();
    EXPECT_NEAR(race.m_parts->m_minimapCamera->m_orthographicSize, 175, 0.01f);
    GameEventManager::Instance().PlayerGameOver.Raise();
    EXPECT_FALSE(race.IsShown());
    race.Map().EnableMiniMap(); // as a camera does at its end
    EXPECT_FALSE(race.IsShown());
}

TEST(Minimap, HasAMarkerForEachBikeThePlayersOnTop) {
    MinimapTest race;
    GameEventManager::Instance().OnCountDownStart();
    const Object& bikes = *race.m_race->m_bikeParentObject;
    for (std::size_t i = 0; i < 6; ++i) {
        const Object* marker = bikes.Find(i ? "MINIMAP_AI_" + std::to_string(i) : "MINIMAP_PLAYER");
        ASSERT_TRUE(marker) << i;
        EXPECT_NEAR(glm::distance(marker->GetWorldPose().position, race.Bike(i).GetPosition()), 100, 0.1f);
        const MiniMapVehiclePrefab& shown = *marker->Get<MiniMapVehiclePrefab>();
        EXPECT_EQ(shown.m_outerCircle->m_order, i ? 2 * static_cast<int>(i) : 13);
        EXPECT_EQ(shown.m_innerCircle->m_size.x > 40, i == 0) << "his own is the largest";
    }
    const auto order = [&bikes](const char* line) { return bikes.Find(line)->Get<LineRenderer>()->m_order; };
    EXPECT_LT(order("RoadLine"), order("STRAT LINE")) << "the road would hide it";
}

TEST(Minimap, ComesWithRanksOverTheBikesThatDoNotLieOnOneAnother) {
    MinimapTest race;
    race.Step(50);
    GameEventManager::Instance().OnCountDownStart();
    race.m_race->OnCountDownExit();
    const Pose player = race.Bike().GetPose();
    const auto put = [&player](Object& object, Vec3 place) {
        object.SetWorldPose({player.ToWorld(place), player.rotation});
    };
    Object& eye = race.m_world.NewObject("Eye");
    eye.Add<Camera>();
    put(eye, {0, 2.4f, -6});
    put(race.Bike(1).GetObject(), {0, 0, 14});
    put(race.Bike(2).GetObject(), {0, 0, 6});
    put(race.Bike(3).GetObject(), {4, 0, 9});
    for (const std::size_t other : {4, 5}) put(race.Bike(other).GetObject(), {8, 0, -4.0f * static_cast<float>(other)});
    race.Step(2);
    const auto isShown = [&race](std::size_t bike) { return race.Bike(bike).m_infoText->GetObject().IsActive(); };
    EXPECT_FALSE(isShown(1)) << "it is right behind the next one";
    EXPECT_TRUE(isShown(2));
    EXPECT_TRUE(isShown(3));
    race.m_race->m_sceneData->raceMode = RACE_MODE::eVAULT_RUN;
    race.Hub(3).m_currentMoney = 900;
    race.Step(2);
    EXPECT_EQ(race.Bike(3).m_infoText->m_text, "1") << "the richest leads";
}

TEST(Minimap, NeverShowsInTheFirstTutorialRace) {
    MinimapTest race("Arena2", RACE_MODE::eFTUE);
    GameEventManager::Instance().OnCountDownStart();
    EXPECT_FALSE(race.IsShown());
}

TEST(Minimap, DrawsTheRoadOfEveryTrack) {
    for (const std::string& file : ListFiles(GameFolder() + "assets/tracks", ".json")) {
        RaceWorld race(1, 3, file.substr(0, file.rfind('.')));
        race.SetUp();
        auto& checkPoints = race.m_race->m_checkPointParent->m_checkPointsList;
        const CheckPoint& start = *race.m_race->m_raceStartCheckPoint;
        const auto circuit = FindRoadLine(start, start);
        EXPECT_EQ(circuit.size(), checkPoints.size() + 1) << file;
        EXPECT_EQ(circuit.front(), circuit.back()) << file;
        for (std::size_t i = 1; i < circuit.size(); ++i)
            EXPECT_LT(glm::distance(circuit[i - 1], circuit[i]), 40) << file << " " << i;

        CheckPoint& end = race.m_race->m_raceStartCheckPoint->Next(20);
        EXPECT_EQ(FindRoadLine(start, end).size(), 10u + 21 + 30) << file;
        end.Next(5).m_next.clear(); // a road that ends soon
        race.m_race->m_raceStartCheckPoint->Previous(3).m_previous.clear();
        EXPECT_EQ(FindRoadLine(start, end).size(), 3u + 21 + 5) << file;
    }
}

} // namespace
