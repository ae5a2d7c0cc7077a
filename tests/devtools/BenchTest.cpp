// The developers' bench: how it opens, and what it changes in a race.
#include "game/backend/ozyx/OzyLog.h"
#include "game/combat/Character.h"
#include "game/combat/abilities/OffsetFile.h"
#include "game/devtools/combat/TestCombatOffsetting.h"
#include "game/devtools/panels/DevPanelScript.h"
#include "game/devtools/panels/FPSDisplay.h"
#include "game/devtools/panels/PerformanceToolHandler.h"
#include "game/presentation/hud/IngameHUD.h"
#include "game/presentation/hud/UiGameplay.h"
#include "game/race/AllVehicleHelper.h"
#include "game/shell/TimeDebuger.h"
#include "game/shell/Utilities.h"
#include "game/shell/screens/ScreenController.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"
#include "tests/TestFolder.h"
#include "tests/interface/InterfaceTest.h"
#include "tests/presentation/QuickRace.h"

#include <cmath>

using namespace engine;
using namespace Vask_Combat;

namespace {

// ---- The circle.

class BenchTest : public InterfaceTest {
protected:
    // Draws a line, one point a frame, and returns the number of points after which the bench opens; 0: never.
    int Draw(const std::vector<Vec2>& points) {
        m_input.TouchBegan(-1, points.front());
        int opened = 0;
        for (int i = 0; i < static_cast<int>(points.size()); ++i) {
            m_input.TouchMoved(-1, points[static_cast<std::size_t>(i)]);
            if (m_bench.isGestureDone() && !opened) opened = i + 1;
            m_input.EndFrame();
        }
        m_input.TouchEnded(-1, points.back());
        m_bench.isGestureDone();
        m_input.EndFrame();
        return opened;
    }
    static std::vector<Vec2> Circle(float radius, int points, float turns = 1) {
        std::vector<Vec2> circle;
        for (int i = 0; i < points; ++i) {
            const float angle = 6.2832f * turns * static_cast<float>(i) / static_cast<float>(points - 1);
            circle.push_back(Vec2(960, 540) + radius * Vec2(std::cos(angle), std::sin(angle)));
        }
        return circle;
    }
    PerformanceToolHandler m_bench;
};

// The sides of this screen add up to 3000 pixels: a quarter of that is the least length of the stroke.
TEST_F(BenchTest, OpensTheBenchAndNothingElseDoes) {
    EXPECT_GT(Draw(Circle(200, 24)), 0);
    EXPECT_EQ(Draw(Circle(200, 9)), 0) << "too few points";
    EXPECT_EQ(Draw(Circle(90, 24)), 0) << "too small";
    EXPECT_EQ(Draw(Circle(200, 24, 0.5f)), 0) << "half a circle";
    std::vector<Vec2> zigZag;
    for (int i = 0; i < 40; ++i) zigZag.emplace_back(960 + (i % 2 ? 100 : -100), 540 + i);
    EXPECT_EQ(Draw(zigZag), 0);
}

TEST_F(BenchTest, SeveralAreDrawnInOneStroke) {
    m_bench.numOfCircleToShow = 2;
    EXPECT_EQ(Draw(Circle(200, 24)), 0);
    EXPECT_EQ(Draw(Circle(200, 24)), 0) << "the finger was lifted in between";
    EXPECT_GT(Draw(Circle(200, 60, 2.5f)), 24);
}

// ---- Times.

TEST_F(BenchTest, FramesAreShownAsTheySettle) {
    Object& object = m_world.NewObject("Frames", m_canvas);
    auto& frames = object.Add<FPSDisplay>();
    frames.fpsDisplay = &object.Add<Label>();
    for (int i = 0; i < 200; ++i) Frame(0.02);
    EXPECT_EQ(frames.fpsDisplay->m_text, "20.0 ms (50 fps)");
}

TEST_F(BenchTest, TimesAreCountedFromTheLastCallAlsoFromASilentOne) {
    std::string log;
    SetLogOutput([&log](LogLevel, const std::string& text) { log = text; });
    const auto tell = [&](bool isHeard, double seconds) {
        m_world.m_realTime += seconds;
        Utilities::m_canDisplayLogs = isHeard;
        TimeDebuger::Log("Loaded", DebugTags::Default);
    };
    tell(false, 1);
    tell(false, 2);
    EXPECT_EQ(log, "");
    tell(true, 4);
    Utilities::m_canDisplayLogs = false;
    SetLogOutput({});
    EXPECT_EQ(log, "<color=yellow> TimeStamp :: Loaded : 7 Log Delta : 4</color>");
}

// ---- Races.

class BenchRaceTest : public testing::Test {
protected:
    BenchRaceTest() {
        DefineGame();
        SetTemplateFolder(GameFolder() + "assets/templates");
        Canvas::Resize(1920, 1080);
        WireWorld(m_world);
    }
    ~BenchRaceTest() override {
        Utilities::m_changeAICount = false;
        Utilities::m_totalAICount = 6;
    }
    Object& Open(const char* tool) { return *m_world.Instantiate(FindTemplate(tool)); }
    static void Type(Object& panel, const char* field, const char* text) {
        auto& input = FindNamed<TextInput>(panel, field);
        input.Set(text);
        input.Submit();
    }
    World m_world;
};

TEST_F(BenchRaceTest, TheNumberOfOpponentsIsLimitedToThoseWhoAreThere) {
    Object& options = Open("DevTools/Options");
    const auto read = [&](const char* text) {
        Type(options, "OpponentCount/Field", text);
        EXPECT_EQ(FindNamed<TextInput>(options, "OpponentCount/Field").m_text,
                  std::to_string(Utilities::m_totalAICount));
        return Utilities::m_totalAICount;
    };
    EXPECT_EQ(read("9"), 6);
    EXPECT_EQ(read("-3"), 0);
    EXPECT_EQ(read("many"), 0);
    EXPECT_EQ(read("3"), 3);
    auto& isOn = FindNamed<Toggle>(options, "Opponents");
    isOn.Set(true);
    EXPECT_EQ(Begin(m_world).m_allVehicles.size(), 4u);
    Utilities::m_totalAICount = 6; // one more than the lobby has
    EXPECT_EQ(Begin(m_world).m_allVehicles.size(), 6u);
}

TEST_F(BenchRaceTest, ThePanelIsMadeOnceAndEndsTheRaceEitherWay) {
    for (const bool isWon : {true, false}) {
        const AllVehicleManager& race = Begin(m_world);
        IngameHUD& hud = *UiGameplay::instance->m_ingameHUD;
        EXPECT_FALSE(UiGameplay::instance->m_devButton->IsActive());
        hud.OnClickDevButton();
        auto* panel = hud.GetObject().GetInChildren<DevPanelScript>();
        panel->OnClickClose();
        hud.OnClickDevButton();
        EXPECT_TRUE(panel->GetObject().IsActive());
        panel->OnClickShowVehDamage();
        EXPECT_TRUE(panel->m_vehDamageTextField->m_text.starts_with("Total Veh Damage : "));
        if (isWon) panel->OnWinClick();
        else panel->OnLoseClick();
        EXPECT_EQ(race.m_playerVehicle->VEHICLE_UPDATER->m_hasCompletedRace, isWon);
        EXPECT_EQ(race.m_playerVehicle->VEHICLE_UPDATER->m_hasEliminatedFromRace, !isWon);
        EXPECT_TRUE(race.m_allVehicleHelper->m_vehicleInTheRaceList.empty());
        EXPECT_EQ(race.m_allVehicleHelper->GetFinalPlace(*race.m_playerVehicle), isWon ? 1 : 6);
    }
}

TEST_F(BenchRaceTest, ARaceWithoutItsInterfaceStillShowsTheResults) {
    Utilities::m_disableInGameUI = true;
    const AllVehicleManager& race = Begin(m_world);
    Utilities::m_disableInGameUI = false;
    EXPECT_FALSE(UiGameplay::instance->GetObject().IsActive());
    race.m_allVehicleHelper->MakeTheGameWin();
    const auto isEndShown = [] {
        const UIScreen* screen = ScreenController::Instance->GetCurrentScreen();
        return screen && screen->m_screenName == eScreens::GameOverScreen && screen->GetObject().IsActive();
    };
    EXPECT_TRUE(StepUntil(m_world, isEndShown, 3));
}

// Opens the bench, picks a move, sees its numbers, moves a slider and does it again.
TEST_F(BenchRaceTest, MovesAreTriedAsOftenAsOneLikes) {
    Utilities::m_changeAICount = true; // or somebody else may come between them
    Utilities::m_totalAICount = 1;
    const AllVehicleManager& race = Begin(m_world);
    Object& fights = Open("DevTools/Fights");
    FindNamed<Toggle>(fights, "disableAIAttack").Set(true); // so that the player is free soon
    Step(m_world, 0.1);
    const Character& player = *race.m_playerVehicle->m_playerCharacter;
    const Character& opponent = *race.m_allVehicles[1]->m_playerCharacter;
    for (const char* move : {"Move1", "Move2"}) {
        FindNamed<Toggle>(fights, move).Set(true);
        for (int i = 0; i < 2; ++i) {
            FindNamed<Button>(fights, "DoIt").Click();
            const Ref<BaseAttack>& chosen = player.abilities[static_cast<std::size_t>(move[4] - '1')];
            ASSERT_TRUE(StepUntil(m_world, [&] { return player.currentAbility == chosen; }));
            EXPECT_EQ(player.abilityOpponent, &opponent);
            ASSERT_TRUE(StepUntil(m_world, [&] { return !player.currentAbility; }));
        }
    }
    EXPECT_FALSE(FindNamed<Label>(fights, "Timers/Name").m_text.empty());
    EXPECT_TRUE(player.abilities[1]->offsetValues.empty());
    FindNamed<Slider>(FindNamed(fights, "Offsets/Controls"), "Up/Slider").Set(0.2f);
    EXPECT_NEAR(FindOffset(player.abilities[1]->offsetValues, opponent.characterSize).offset.y, 0.2f, 0.001f);
}

// ---- Offsets.

TEST(OffsetTest, AreWrittenForTheGameAndReadAgain) {
    World world;
    auto& rig = world.NewObject("Rig").Add<TestCombatOffsetting>();
    Object& idle = world.NewObject("Ability");
    idle.SetActive(false);
    rig.abilityObj = &idle.Add<BaseAttack>();
    using enum CharacterSize;
    rig.testingCharacters = {{.characterSize = Large, .offset = {0.1f, 0.2f, 0}},
                             {.characterSize = Large, .offset = {5, 5, 5}}};
    SetLogOutput([](LogLevel, const std::string&) {});
    EXPECT_FALSE(rig.SaveValuesToAbilityObj()) << "nobody small";
    SetLogOutput({});
    rig.testingCharacters.push_back({.characterSize = Small, .offset = {0, -0.1f, 0}});
    ASSERT_TRUE(rig.SaveValuesToAbilityObj());

    const std::string file = FreshFolder() + "offsets.json";
    WriteFile(file, "{}");
    EXPECT_TRUE(OffsetFile(file).Save("TAMIRE", "SKY_DIVE", rig.abilityObj->offsetValues));
    const auto kept = OffsetFile(file).Find("TAMIRE", "SKY_DIVE");
    EXPECT_EQ(FindOffset(kept, ExtraLarge).offset, Vec3(0.1f, 0.2f, 0)) << "as the first large one";
    EXPECT_EQ(FindOffset(kept, Small).offset, Vec3(0, -0.1f, 0));
    EXPECT_EQ(FindOffset(kept, Medium).offset, Vec3(0));
    EXPECT_TRUE(OffsetFile(file).Find("TAMIRE", "CYCLONE_SPIN").empty());
}

} // namespace
