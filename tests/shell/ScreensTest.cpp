// Screens, popups and scene changes as players go through them.
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/shell/popups/GenericErrorPopUp.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/LoadingCanvas.h"
#include "game/shell/scenes/LoadingRide.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/MenuBGController.h"
#include "game/shell/screens/ScreenController.h"

#include "tests/backend/BackendTest.h"

#include "engine/core/Template.h"
#include "engine/interface/Elements.h"

using namespace engine;

namespace {

// Entries end in a space and stand in the order of enabling. The text outlives a test, so the
// fixture clears it.
std::string s_log; // which screens and popups were enabled

class NotedScreen : public UIScreen {
public:
    void OnEnable() override { s_log += GetObject().m_name + (m_customData_1.has_value() ? "+data " : " "); }
};

class NotedPopup : public UiPopup {
public:
    // The mark would betray a popup enabled while it still holds an action, as from an earlier
    // use.
    void OnEnable() override { s_log += GetObject().m_name + (OnButtonAction ? "+old " : " "); }
};

Part Screen(eScreens id, std::function<void(UIScreen&)> set = {}) {
    // The template outlives this call, so the lambda keeps its own copy of set.
    return Part(ToName(id)).Add<NotedScreen>([set](NotedScreen& screen) {
        if (set) set(screen);
    });
}

Part Popup(ePopupName name) {
    Part popup(ToName(name));
    // Made inactive, so that the log tells of showing and not of making.
    popup.isActive = false;
    return popup.Add<NotedPopup>();
}

Part MenuScene(eScreens first) {
    Part scene("Scene");
    Part& screens = scene.Child("Screens");
    screens.tag = "ScreenController";
    screens.Add<ScreenController>([first](ScreenController& controller) { controller.defaultScreen = first; });
    return scene;
}

class Screens : public BackendTest { // the back key wants a network
protected:
    Screens() {
        s_log.clear();
        for (const eScreens id :
             {eScreens::HomeScreen, eScreens::StoreScreen, eScreens::LeagueScreen, eScreens::InboxScreen})
            DefineTemplate("Prefabs/UI Screens/" + ToName(id), Screen(id));
        for (const ePopupName name : {ePopupName::PackPopUp, ePopupName::InfoPopUpStars})
            DefineTemplate("Popups/" + ToName(name), Popup(name));
        DefineTemplate("Scenes/MainMenu", MenuScene(eScreens::HomeScreen));
        DefineTemplate("Scenes/LoadingScene", Part("Scene").Add<LoadingScene>());
        DefineTemplate("Scenes/CommonIngameScene", MenuScene(eScreens::GamePlayScreen));

        m_world.NewObject("Scenes").Add<SceneController>();
        m_world.NewObject("Popups").Add<PopupManager>();
        m_world.NewObject("Back").Add<BackKeyHandler>();
        SceneController::Instance->LoadScene(eScenes::MainMenu, eScreens::None, false);
        Run(0.8);
        // Reading the log also empties it, so each test begins at home with an empty one.
        EXPECT_EQ(Log(), "HomeScreen ");
    }

    void Run(double seconds) {
        for (double t = 0; t < seconds; t += 0.05) m_world.Frame(0.05), m_world.EndFrame();
    }
    std::string Log() { return std::exchange(s_log, {}); }
    void Show(eScreens id) { SceneController::Instance->ShowScreen(eScenes::MainMenu, id); }
    // 0.7 seconds cover a change of screens: the first test below finds nothing enabled after 0.4,
    // but the screen there after 0.7.
    void Visit(eScreens id) { Show(id), Run(0.7); }
    void Back() {
        ASSERT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
        BackKeyHandler::Instance->HandleBackKey();
        Run(0.7);
    }
    const std::vector<eScreens>& History() { return ScreenController::Instance->m_history; }
};

using History = std::vector<eScreens>;

} // namespace

TEST_F(Screens, AScreenTakesItsDataBeforeItIsDisplayed) {
    Show(eScreens::StoreScreen);
    // The request counts at once, though the display follows later. In between, a caller can hand
    // data to the screen, which is already made but not enabled.
    EXPECT_EQ(SceneController::GetCurrentScreen(), eScreens::StoreScreen);
    ScreenController::Instance->GetScreen(eScreens::StoreScreen)->m_customData_1 = 5;
    EXPECT_FALSE(ScreenController::Instance->GetScreen(eScreens::HomeScreen)->GetObject().IsActive());
    Run(0.4);
    EXPECT_EQ(Log(), "");
    Run(0.3);
    EXPECT_EQ(Log(), "StoreScreen+data ");
}

TEST_F(Screens, BackFollowsTheHistory) {
    Visit(eScreens::StoreScreen);
    Visit(eScreens::LeagueScreen);
    // The history holds the screens left behind, without the current one. Within the fixture
    // History is the method, so the type needs its colons; the extra parentheses keep the comma in
    // the braces from splitting the macro's arguments.
    EXPECT_EQ(History(), (::History{eScreens::HomeScreen, eScreens::StoreScreen}));
    Log();
    Back();
    EXPECT_EQ(Log(), "StoreScreen ");
    EXPECT_EQ(History(), ::History{eScreens::HomeScreen});
    Visit(eScreens::LeagueScreen);
    Visit(eScreens::HomeScreen); // already in the history: later entries are removed
    // The history was home and store; the home entry goes along with all after it, which leaves
    // nothing.
    EXPECT_TRUE(History().empty());
    Log();
    Back(); // without a history, to the screen it was opened from
    EXPECT_EQ(Log(), "LeagueScreen ");
}

TEST_F(Screens, BackLeadsOutOfACircle) {
    Visit(eScreens::StoreScreen);
    UIScreen& first = *ScreenController::Instance->GetCurrentScreen();
    // On the way round, the store is entered from the inbox, so going back to where it was opened
    // from would lead into the circle again. The fallback set here has to win over that.
    first.m_forceFallBackScreen = eScreens::HomeScreen;
    ScreenController::Instance->ForceClearHistory(first); // as after a race
    for (const eScreens next : {eScreens::LeagueScreen, eScreens::InboxScreen, eScreens::StoreScreen}) Visit(next);
    Log();
    Back();
    EXPECT_EQ(Log(), "HomeScreen ");
}

TEST_F(Screens, OfTwoQuickRequestsTheLastIsDisplayed) {
    Show(eScreens::StoreScreen);
    Run(0.2);
    // The second request comes before the store is enabled, so the store is missing from the log,
    // yet it stands in the history.
    Show(eScreens::LeagueScreen);
    Run(1);
    EXPECT_EQ(Log(), "LeagueScreen ");
    EXPECT_EQ(History(), (::History{eScreens::HomeScreen, eScreens::StoreScreen}));
}

TEST_F(Screens, AWaitForTheServerOutlastsAChangeOfScreens) {
    Part canvas("Waits");
    canvas.Child("Veil").Add<Rect>().Add<Group>();
    canvas.Child("Wheel").Add<Rect>();
    canvas.Add<LoadingCanvas>([](LoadingCanvas& made) {
        made.mLoadingScreen = &FindNamed<Group>(made.GetObject(), "Veil");
        made.mLoadingRT = &FindNamed<Rect>(made.GetObject(), "Wheel");
    });
    const Object& veil = *m_world.Instantiate(std::make_shared<const Part>(canvas))->Find("Veil");
    LoadingCanvas::ShowLoadingScreen(true, LoadingCanvas::Wait::ForServer);
    // A change of screens during the wait must not lift the veil; that is left to the call below
    // with the same kind of wait.
    Visit(eScreens::StoreScreen);
    Run(1);
    EXPECT_TRUE(veil.IsActive());
    LoadingCanvas::ShowLoadingScreen(false, LoadingCanvas::Wait::ForServer);
    Run(1);
    EXPECT_FALSE(veil.IsActive());
}

TEST_F(Screens, AScreenWaitsForItsBackground) {
    // Takes the requests in place of the real controller and does not answer, so the test itself
    // decides when the background is there.
    struct Director : Living {
        eUiBgType wanted = eUiBgType::NONE;
        void Enable(eUiBgType type) { wanted = type; }
    } director;
    MenuBGController::OnEnableBG.Add(&director, &Director::Enable);
    DefineTemplate("Prefabs/UI Screens/InboxScreen", Screen(eScreens::InboxScreen, [](UIScreen& screen) {
                       screen.m_requiredBgType = eUiBgType::BG_2D_2;
                   }));
    Visit(eScreens::InboxScreen);
    EXPECT_EQ(director.wanted, eUiBgType::BG_2D_2);
    // Other screens are on display after this time; this one still waits, and the event below
    // enables it without another frame.
    EXPECT_EQ(Log(), "");
    MenuBGController::OnBgSceneLoaded.Raise(eUiBgType::BG_2D_2);
    EXPECT_EQ(Log(), "InboxScreen ");
}

TEST_F(Screens, WithoutALayoutNothingChanges) {
    // The fixture defines no template for this screen, nor for the popup below: the request is
    // dropped, and the popup comes back as null.
    Visit(eScreens::Trial_HomeScreen);
    EXPECT_EQ(SceneController::GetCurrentScreen(), eScreens::HomeScreen);
    EXPECT_TRUE(ScreenController::Instance->GetCurrentScreen()->GetObject().IsActive());
    EXPECT_EQ(PopupManager::Instance->ShowPopup(ePopupName::AminMessagePopup), nullptr);
}

TEST_F(Screens, PopupsLieOnAStack) {
    PopupManager& popups = *PopupManager::Instance;
    int closed = 0;
    PopupManager::OnAllPopUpsClosed.Add(&popups, [&] { ++closed; });
    UiPopup* first = popups.ShowPopup(ePopupName::PackPopUp);
    UiPopup* other = popups.ShowPopup(ePopupName::InfoPopUpStars);
    EXPECT_FALSE(first->GetObject().IsActive());
    // PackPopUp is already on the stack, so a copy is made, with NEW at the end of its name.
    UiPopup* second = popups.ShowPopup(ePopupName::PackPopUp);
    EXPECT_EQ(second->GetObject().m_name, "PackPopUpNEW");
    EXPECT_NE(first, second);
    // Turns false once its object is destroyed, which tells the copy from the original: the copy
    // goes when hidden, the original is kept and comes back in the last line.
    const Ref<UiPopup> copy = second;
    popups.Hide();
    EXPECT_FALSE(copy);
    EXPECT_TRUE(other->GetObject().IsActive());
    popups.Hide();
    // Three popups shown, then the lower two enabled again, each as the one above it is hidden.
    EXPECT_EQ(Log(), "PackPopUp InfoPopUpStars PackPopUpNEW InfoPopUpStars PackPopUp ");
    EXPECT_EQ(closed, 0);
    popups.Hide();
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(popups.ShowPopup(ePopupName::PackPopUp), first);
}

TEST_F(Screens, ACopyThatClosesBelowAnotherPopupIsGone) {
    PopupManager& popups = *PopupManager::Instance;
    popups.ShowPopup(ePopupName::PackPopUp);
    const Ref<UiPopup> copy = popups.ShowPopup(ePopupName::PackPopUp);
    const Ref<UiPopup> top = popups.ShowPopup(ePopupName::InfoPopUpStars);
    // The copy is destroyed even from the middle of the stack, and the top stays as it is.
    popups.Close(*copy);
    EXPECT_FALSE(copy);
    EXPECT_TRUE(top->GetObject().IsActive());
}

TEST_F(Screens, TheTopPopupTakesTheBackKey) {
    PopupManager& popups = *PopupManager::Instance;
    Visit(eScreens::StoreScreen);
    // The last argument forbids closing by the back key. The popup takes the key all the same, so
    // the screen behind it does not go back either.
    popups.ShowPopup(ePopupName::PackPopUp, {}, {}, false);
    Back();
    EXPECT_TRUE(popups.IsPopup());
    EXPECT_EQ(SceneController::GetCurrentScreen(), eScreens::StoreScreen);
    int pressed = -1;
    // The back key calls the action with button 0; -1 would remain if it were not called. The
    // popup closes because the action hides it.
    popups.ShowPopup(ePopupName::InfoPopUpStars, {}, {}, true, 7, [&](int button) { pressed = button, popups.Hide(); });
    Back();
    EXPECT_EQ(pressed, 0);
    EXPECT_EQ(popups.GetCurrentPopup()->m_popupName, ePopupName::PackPopUp);
}

TEST_F(Screens, AnotherSceneComesThroughTheLoadingScene) {
    Part race = Screen(eScreens::GamePlayScreen);
    DefineTemplate("Prefabs/UI Screens/GamePlayScreen", std::move(race));
    SceneController& scenes = *SceneController::Instance;
    scenes.ShowScreen(eScenes::CommonIngameScene, eScreens::GamePlayScreen);
    Run(0.1);
    EXPECT_EQ(scenes.mCurrentScene, eScenes::LoadingScene);
    EXPECT_EQ(SceneController::GetCurrentScreen(), eScreens::None);
    BackKeyHandler::Instance->HandleBackKey(); // refused
    Run(1);
    EXPECT_EQ(scenes.mCurrentScene, eScenes::CommonIngameScene);
    EXPECT_EQ(Log(), "GamePlayScreen ");
    EXPECT_TRUE(m_world.IsSceneLoaded("LoadingScene")); // until the race is ready
    // The loading scene stays over the race, whose screen is already enabled, until this event
    // removes it.
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None);
    Run(0.2);
    EXPECT_FALSE(m_world.IsSceneLoaded("LoadingScene"));
    EXPECT_TRUE(m_world.IsSceneLoaded("CommonIngameScene"));

    // A track, and the background for the league's news. Circuit2 is no real track: races of later tests need those.
    for (const char* scene : {"Circuit2", "MainMenu3D"}) {
        DefineTemplate(std::string("Scenes/") + scene, Part("Scene"));
        m_world.LoadScene(scene, true);
        Run(0.1);
    }
    scenes.ShowScreen(eScenes::MainMenu, eScreens::StoreScreen);
    Run(1);
    EXPECT_TRUE(m_world.IsSceneLoaded("MainMenu"));
}

TEST(LoadingRideTest, PassesTheRoadSmoothlyAlsoAfterWeeks) {
    World world;
    // 25 days are 2,160,000 seconds, where a float moves in steps of 0.25, far coarser than a
    // frame of 1/60; a position reckoned from such a float would jump.
    world.m_time = 25 * 86400;
    Object& ride = world.NewObject("Ride");
    ride.Add<LoadingRide>();
    const Object& mesas = FindNamed(ride, "Belt2");
    const auto step = [&] {
        world.Frame(1 / 60.0);
        world.EndFrame();
        return mesas.m_local.position.z;
    };
    for (float before = step(), frame = 0; frame < 60; ++frame) {
        const float now = step();
        // 17 units a second towards smaller z. The remainder takes out a return by 300: from 0.1
        // to 299.817 the difference is -299.717, which becomes 0.283.
        EXPECT_NEAR(std::remainder(before - now, 300), 17 / 60.0, 0.01) << frame;
        before = now;
    }
}
