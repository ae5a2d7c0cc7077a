// The way through the menus after the first race, walked with fingers.
#include "game/backend/BackendDataManager.h"
#include "game/shell/screens/UIHUD.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/menus/FTUEMainMenuHandler.h"
#include "game/tutorial/menus/UIFTUEMainMenu.h"
#include "tests/shell/GameTest.h"

#include <random>

using namespace engine;

namespace {

class MenuGuide : public GameTest {
protected:
    MenuGuide() { GoHome(); }

    // As a start does for somebody who has stopped there.
    void GoOnFrom(int stage) {
        Profile().ftue_stage = stage;
        FTUEManager::Instance->Init();
        ASSERT_TRUE(RunUntil([this] { return IsHome() && GetTarget(); }));
    }
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static Control* GetTarget() {
        const auto& guide = FTUEMainMenuHandler::Instance;
        return guide ? guide->m_uiFTUEMainmnuScript->m_temp.Get() : nullptr;
    }
    static std::string GetTargetName() { return GetTarget() ? GetTarget()->GetObject().m_name : ""; }

    void Tap(Vec2 point) {
        Input::Get().TouchBegan(0, point);
        Run(0.04);
        Input::Get().TouchEnded(0, point);
        Run(0.04);
    }
    void TapTarget(const std::string& name) {
        ASSERT_TRUE(RunUntil([&] { return GetTargetName() == name; })) << name << ", not " << GetTargetName();
        Run(0.6); // it may still be arriving
        Tap(GetTarget()->GetObject().Get<Rect>()->GetWorldBox().Centre());
    }
};

void Collect(Object& object, std::vector<Control*>& found) {
    if (!object.IsActiveSelf()) return;
    if (auto* control = object.Get<Control>()) found.push_back(control);
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Collect(object.GetChild(i), found);
}

} // namespace

TEST_F(MenuGuide, OnlyPlayIsOpenAndEndsTheTutorial) {
    for (const int stage : {3, 5}) {
        GoOnFrom(stage);
        for (const char* other : {"Superstars", "Store", "Settings", "Profile"}) EXPECT_FALSE(Input::Get().Press(other));
        TapTarget("Play");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
        EXPECT_TRUE(RunUntil([] { return Profile().ftue_stage == 9; }));
        EXPECT_FALSE(GetTarget() || FTUEManager::IsTutorialOn());

        Press("TopBar/Bar/Back"); // one way leads on from here
        Input::Get().m_onBack.Raise();
        Run(1);
        EXPECT_TRUE(IsShown(eScreens::CampaignModeScreen));
        Press("Campaign");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignSelectScreen); }));
        Press("Back");
        EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
    }
}

TEST_F(MenuGuide, TheLongWayLeadsThroughAnUpgrade) {
    GoOnFrom(4);
    for (const char* name : {"Superstars", "Upgrade", "Ability", "Upgrade", "Continue", "Back", "Back", "Play"})
        ASSERT_NO_FATAL_FAILURE(TapTarget(name));
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen) && Profile().ftue_stage == 9; }));
}

TEST_F(MenuGuide, StandsBackForWhateverComesBetween) {
    GoOnFrom(3);
    PopupManager::Instance->ShowNoInternetPopup();
    Run(0.1);
    EXPECT_FALSE(GetTarget());
    PopupManager::Instance->Hide();
    Run(0.1);
    EXPECT_EQ(GetTargetName(), "Play");
    Input::Get().m_onBack.Raise(); // whether to quit
    Run(0.1);
    EXPECT_FALSE(GetTarget());
    PopupManager::Instance->Hide();
    TapTarget("Play");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
}

// Without the coins for the upgrade that it asks for, too.
TEST_F(MenuGuide, NobodyWhoPressesAnythingGetsStuck) {
    std::mt19937 chance(7);
    for (const int stage : {3, 4, 5, 4}) {
        GoOnFrom(stage);
        for (int presses = 0; FTUEManager::IsPointingTheWay(); ++presses) {
            ASSERT_LT(presses, 600) << "from " << stage << " at " << ScreenController::Instance->GetCurrentScreenName();
            std::vector<Control*> controls;
            for (Object* top : {&ScreenController::Instance->GetObject(), &PopupManager::Instance->GetObject(),
                                m_world.FindFirst<UIHUD>() ? &UIHUD::Instance->GetObject() : nullptr})
                if (top) Collect(*top, controls);
            if (chance() % 10 == 0 || controls.empty()) Input::Get().m_onBack.Raise();
            else Tap(controls[chance() % controls.size()]->GetObject().Get<Rect>()->GetWorldBox().Centre());
            Run(0.3);
        }
        BackendDataManager::instance->playerProfileData.data.wallet.UpdateAllCurrencies({});
    }
}
