// The superstar on the menus' stage reacts to a touch, and the bike shows its state.
#include "engine/graphics/Renderers.h"
#include "game/progression/MySuperStar.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

struct MenuModelTest : GameTest {
    MenuModel* FindModel() { return m_world.FindFirst<MenuModel>(); }
    MenuModelTest() {
        GoHome();
        RunUntil([this] { return FindModel(); });
    }
};

TEST_F(MenuModelTest, ATapTeasesTheSuperstarAndADragDoesNot) {
    ASSERT_EQ(FindModel()->GetManner(), RiderManner::Idle);
    Input& input = Input::Get();
    const Vec2 ground(900, 700);
    input.TouchBegan(0, ground);
    Run(0.1);
    input.TouchMoved(0, ground + Vec2(200, 0));
    Run(0.1);
    input.TouchEnded(0, ground + Vec2(200, 0));
    Run(0.1);
    EXPECT_EQ(FindModel()->GetManner(), RiderManner::Idle);
    Press("HomeScreen/Ground");
    EXPECT_EQ(FindModel()->GetManner(), RiderManner::Tapped);
    EXPECT_TRUE(RunUntil([this] { return FindModel()->GetManner() == RiderManner::Idle; }));
}

// Only some screens turn the stage, and back.
TEST_F(MenuModelTest, TheNextScreenSeesTheStageFromItsFront) {
    Object& pivot = *MainMenu3dController::Instance->m_cameraParentObject;
    Input& input = Input::Get();
    input.TouchBegan(0, {1200, 700});
    Run(0.1);
    input.TouchMoved(0, {1000, 700});
    Run(0.1);
    const float turned = WrapAngle(ToEuler(pivot.m_local.rotation).y);
    ASSERT_LT(turned, -30);
    input.TouchBegan(1, {100, 1000});
    Run(0.1);
    EXPECT_NEAR(WrapAngle(ToEuler(pivot.m_local.rotation).y), turned, 0.01) << "one finger turns it";
    input.TouchEnded(1, {100, 1000});
    input.TouchEnded(0, {1000, 700});
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    EXPECT_NEAR(WrapAngle(ToEuler(pivot.m_local.rotation).y), 0, 0.01);
}

TEST_F(MenuModelTest, AWornBikeLooksWornUntilItIsRepaired) {
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    const auto& bike = FindNamed<FigureRenderer>(FindModel()->GetObject(), "BikeModel");
    const MeshRef clean = bike.GetMesh();
    star->m_upgradeHealth = 20;
    star->OnSuperStarUpdated.Raise(*star);
    EXPECT_NE(bike.GetMesh(), clean);
    star->m_upgradeHealth = 100;
    star->OnSuperStarUpdated.Raise(*star);
    EXPECT_EQ(bike.GetMesh(), clean);
}

} // namespace
