/*
 * Sends requests for backgrounds through the events of MenuBGController and checks what comes of
 * them. Two small scenes, each with a backdrop that notes its Show and Hide in s_shown, take the
 * place of real ones. A request loads the scene if need be, shows its backdrop and reports the
 * type through OnBgSceneLoaded.
 */
#include "game/shell/screens/MenuBGController.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Shared by both backdrops, so a Hide of the old one after the Show of the new one would leave it
// empty and be noticed.
std::string s_shown;

template <eScenes Scene>
class Backdrop : public MenuBackground {
public:
    eScenes GetScene() const override { return Scene; }
    void Show(eUiBgType type) override { s_shown = ToName(Scene) + " " + ToName(type); }
    void Hide() override { s_shown.clear(); }
};

} // namespace

TEST(MenuBackgrounds, TheLastOneAskedForIsShownOnceItsSceneIsThere) {
    World world;
    DefineTemplate("Scenes/MainMenu3D", Part("Scene").Add<Backdrop<eScenes::MainMenu3D>>());
    DefineTemplate("Scenes/LootBox_Final", Part("Scene").Add<Backdrop<eScenes::LootBox_Final>>());
    auto& controller = world.NewObject("Backgrounds").Add<MenuBGController>();
    std::string ready;
    MenuBGController::OnBgSceneLoaded.Add(&controller, [&](eUiBgType type) { ready += ToName(type) + " "; });

    MenuBGController::OnEnableBG.Raise(eUiBgType::LootBoxOpening);
    // Comes before a frame has passed, so it replaces the first request, which is not reported
    // then.
    MenuBGController::OnEnableBG.Raise(eUiBgType::BG_3D_1);
    EXPECT_EQ(ready, "");
    world.Frame(0.02);
    EXPECT_EQ(ready, "BG_3D_1 ");
    EXPECT_EQ(s_shown, "MainMenu3D BG_3D_1");

    MenuBGController::OnEnableBG.Raise(eUiBgType::LootBoxOpening); // loaded by now
    EXPECT_EQ(s_shown, "LootBox_Final LootBoxOpening");
    MenuBGController::OnUnloadScene.Raise(eScenes::LootBox_Final, "its screen");
    EXPECT_TRUE(world.IsSceneLoaded("LootBox_Final")) << "nothing else is there to be seen";
    MenuBGController::OnEnableBG.Raise(eUiBgType::DisableAll);
    EXPECT_EQ(s_shown, "");
    EXPECT_FALSE(world.IsSceneLoaded("LootBox_Final"));
    EXPECT_EQ(ready, "BG_3D_1 LootBoxOpening DisableAll ");
}
