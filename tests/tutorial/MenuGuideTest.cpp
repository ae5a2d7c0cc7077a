// The tutorial's guide through the menus after the first race, by touches.
#include "game/backend/BackendDataManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/UIHUD.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/menus/FTUEMainMenuHandler.h"
#include "game/tutorial/menus/UIFTUEMainMenu.h"
#include "tests/shell/GameTest.h"

#include "engine/interface/Tree.h"

#include <random>

using namespace engine;

namespace {

class MenuGuide : public GameTest {
protected:
    ~MenuGuide() override {
        FTUEManager::m_audience = FTUEManager::Audience::Nobody;
        FTUEManager::m_firstStage = 0;
    }

    // A start for a player who had stopped there.
    void GoOnFrom(int stage) {
        FTUEManager::m_audience = FTUEManager::Audience::Everybody;
        FTUEManager::m_firstStage = stage;
        Launch();
    }
    void GoOnInTheMenuFrom(int stage) {
        GoOnFrom(stage);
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

void Collect(Object& object, std::vector<Vec2>& found) {
    if (!object.IsActiveSelf()) return;
    const auto* rect = object.Get<Rect>();
    if (rect && object.Get<Control>()) found.push_back(rect->GetWorldBox().Centre());
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Collect(object.GetChild(i), found);
}

} // namespace

class FromASavePoint : public MenuGuide, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(MenuGuide, FromASavePoint, testing::Values(3, 4, 5));

TEST_P(FromASavePoint, OneThingIsOpenAtATimeUntilTheNextRace) {
    GoOnInTheMenuFrom(GetParam());
    std::vector<const char*> way{"Play"};
    if (GetParam() == 4) way = {"Superstars", "Upgrade", "Ability", "Upgrade", "Continue", "Back", "Back", "Play"};
    for (const char* name : way) {
        for (const char* other : {"Inventory", "Settings", "Profile"}) EXPECT_FALSE(Input::Get().Press(other)) << name;
        ASSERT_NO_FATAL_FAILURE(TapTarget(name));
    }
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
    EXPECT_TRUE(RunUntil([] { return Profile().ftue_stage == 9; }));
    EXPECT_FALSE(GetTarget() || FTUEManager::IsTutorialOn());

    Press("TopBar/Bar/Back"); // does nothing: from here only the races lead on
    Input::Get().m_onBack.Raise();
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::CampaignModeScreen));
    Press("Campaign");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignSelectScreen); }));
    Press("Back");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
}

// Stage, and whether the player cannot pay for the upgrade.
class AnybodyAtAll : public MenuGuide, public testing::WithParamInterface<std::pair<int, bool>> {};
INSTANTIATE_TEST_SUITE_P(MenuGuide, AnybodyAtAll,
                         testing::Values(std::pair(3, false), std::pair(4, false), std::pair(4, true)));

TEST_P(AnybodyAtAll, GetsOutByPressingThingsAtRandom) {
    const auto [stage, isPoor] = GetParam();
    GoOnInTheMenuFrom(stage);
    if (isPoor) Profile().wallet.currencies.clear();
    std::mt19937 chance(7);
    for (int presses = 0; FTUEManager::IsPointingTheWay(); ++presses) {
        // One in seven takes more than 600, with the server's pace: only a trap holds this long.
        ASSERT_LT(presses, 4000) << "at " << ScreenController::Instance->GetCurrentScreenName();
        std::vector<Vec2> points;
        for (CanvasLayer* canvas : FindCanvases()) Collect(canvas->GetObject(), points);
        const auto& popups = PopupManager::Instance;
        const bool mayQuit = popups->IsPopup() && popups->GetCurrentPopup()->m_popupName == ePopupName::GenericPopup;
        if (chance() % 10 == 0 || points.empty() || mayQuit) Input::Get().m_onBack.Raise();
        else Tap(points[chance() % points.size()]);
        Run(0.3);
    }
}

// Save points of old players, and where they lead.
class Latecomer : public MenuGuide, public testing::WithParamInterface<std::pair<int, int>> {};
INSTANTIATE_TEST_SUITE_P(MenuGuide, Latecomer, testing::Values(std::pair(6, 7), std::pair(7, 7), std::pair(8, 9)));

TEST_P(Latecomer, ContinuesToTheHomeScreen) {
    const FTUEManager::eSavePoints last{GetParam().second};
    GoOnFrom(GetParam().first);
    const auto isThere = [&] {
        return IsHome() && !PopupManager::Instance->IsPopup() && FTUEManager::Instance->m_currentSavePoint == last;
    };
    EXPECT_TRUE(RunUntil([&] {
        if (isThere()) return true;
        Input::Get().Press("Continue");
        Run(0.3);
        return false;
    })) << ScreenController::Instance->GetCurrentScreenName();
    EXPECT_TRUE(Input::Get().Press("HomeScreen/Play"));
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
}

TEST_F(MenuGuide, WhoeverPressesPlayBeforeTheArrowIsThereIsThroughAsWell) {
    GoOnInTheMenuFrom(4);
    for (const char* name : {"Superstars", "Upgrade", "Ability", "Upgrade", "Continue", "Back", "Back"})
        ASSERT_NO_FATAL_FAILURE(TapTarget(name));
    ASSERT_TRUE(RunUntil([this] { return IsHome(); }));
    ASSERT_FALSE(GetTarget());
    ASSERT_TRUE(Input::Get().Press("HomeScreen/Play"));
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
    EXPECT_TRUE(RunUntil([] { return Profile().ftue_stage == 9; }, 10));
    EXPECT_FALSE(GetTarget() || FTUEManager::IsTutorialOn());
}

TEST_F(MenuGuide, EnterReachesNothingElseThatStillArrives) {
    GoOnInTheMenuFrom(4);
    GameTest::Tap("Return");
    EXPECT_TRUE(IsHome());
    EXPECT_EQ(GetTargetName(), "Superstars");
}

TEST_F(MenuGuide, StandsBackForWhateverComesBetween) {
    GoOnInTheMenuFrom(3);
    PopupManager::Instance->ShowNoInternetPopup();
    Run(0.1);
    EXPECT_FALSE(GetTarget());
    PopupManager::Instance->Hide();
    Run(0.1);
    EXPECT_EQ(GetTargetName(), "Play");
    Input::Get().m_onBack.Raise(); // asks whether to quit
    Run(0.1);
    EXPECT_FALSE(GetTarget());
    PopupManager::Instance->Hide();
    TapTarget("Play");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignModeScreen); }));
}
