// Animated scenery, and animation driven by a value.
#include "game/looks/Props.h"
#include "engine/graphics/Renderers.h"
#include "engine/input/Input.h"
#include "engine/interface/Rect.h"
#include "game/presentation/hud/SteeringControls.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

void Step(World& world, int frames, double seconds = 0.02) {
    for (int i = 0; i < frames; ++i) world.Frame(seconds), world.EndFrame();
}

TEST(PropsTest, TheCrowdThrowsItsArmsUpAndDown) {
    World world;
    CrowdAnimationController& crowd = world.NewObject("Crowd").Add<CrowdAnimationController>();
    crowd.CrowdMat1 = &world.NewObject("First").Add<MeshRenderer>();
    crowd.CrowdMat2 = &world.NewObject("Second").Add<MeshRenderer>();
    const auto shown = [&crowd] {
        return Vec2(crowd.CrowdMat1->m_material.offset.y, crowd.CrowdMat2->m_material.offset.y);
    };
    Step(world, 22);
    EXPECT_EQ(shown(), Vec2(0, 0.5f));
    Step(world, 21);
    EXPECT_EQ(shown(), Vec2(0.25f, 0.75f));
    Step(world, 21);
    EXPECT_EQ(shown(), Vec2(0, 0.5f));
}

TEST(PropsTest, AMoverVisitsItsPointsRoundAndRound) {
    World world;
    Move& mover = world.NewObject("Airship").Add<Move>();
    mover.points = {{0, 0, 0}, {10, 0, 0}, {0, 0, 10}};
    mover.orients = {{0, 0, 0}};
    std::string visited;
    for (int i = 0; i < 3000; ++i) {
        Step(world, 1);
        for (std::size_t k = 0; k < 3; ++k)
            if (mover.V3Equal(mover.GetObject().GetWorldPose().position, mover.points[k]) &&
                (visited.empty() || visited.back() != static_cast<char>('0' + k)))
                visited += static_cast<char>('0' + k);
    }
    EXPECT_EQ(visited.substr(0, 7), "0120120");
}

TEST(PropsTest, ThePadSteersByTheFingerThatTouchedItFirst) {
    RaceWorld race;
    race.SetUp();
    Object& pad = race.m_world.NewObject("Pad");
    Object& knob = race.m_world.NewObject("Knob", &pad);
    Rect& area = pad.Add<Rect>();
    area.m_size = {400, 200};
    Rect& overlay = knob.Add<Rect>();
    DPad& steering = pad.Add<DPad>();
    steering.dPad = &area;
    steering.dPadOverlay = &overlay;
    const float& value = race.m_race->m_playerInputManager->m_horizontalContrlValue;
    const Vec2 middle = area.GetWorldPosition();
    const auto frame = [&race] {
        race.Step(1);
        Input::Get().EndFrame();
    };
    frame();
    Input::Get().TouchBegan(1, middle + Vec2(100, 0));
    frame();
    EXPECT_FLOAT_EQ(value, 0.5f);
    Input::Get().TouchBegan(2, middle - Vec2(150, 0));
    Input::Get().TouchMoved(1, middle + Vec2(900, 0));
    frame();
    EXPECT_FLOAT_EQ(value, 1);
    Input::Get().TouchEnded(1, middle + Vec2(900, 0));
    Input::Get().TouchEnded(2, middle);
    for (int i = 0; i < 25; ++i) frame();
    EXPECT_EQ(value, 0);
    EXPECT_EQ(overlay.m_position, Vec2(0));
}

} // namespace
