// From the first start to the end of the tutorial, also with restarts on the way.
#include "game/backend/BackendDataManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/lessons/FTUEInGameHandler.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/tutorial/FTUEManager.h"
#include "tests/shell/RunningGame.h"

#include "engine/input/Input.h"
#include "engine/interface/Elements.h"

using namespace engine;
using SavePoint = FTUEManager::eSavePoints;

namespace {

class NewcomerTest : public RunningGame {
protected:
    NewcomerTest() { FTUEManager::m_audience = FTUEManager::Audience::Newcomers; }
    ~NewcomerTest() override { FTUEManager::m_audience = FTUEManager::Audience::Nobody; }

    static FTUEManager& Tutorial() { return *FTUEManager::Instance; }
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static int Coins() { return Profile().wallet.GetCurrency("COIN"); }
    static bool Owns(const char* superstar) {
        const auto star = CharacterManager::Instance().GetMySuperStar(superstar);
        return star && star->m_isOwned;
    }
    bool WaitForLogin() {
        return RunUntil([] { return FTUEManager::Instance && FTUEManager::Instance->loginCanvasObject; }, 10);
    }
    void Press(const std::string& button) {
        Run(1); // until the screen has appeared
        ASSERT_TRUE(Input::Get().Press(button)) << button;
    }
    void Tap(const std::string& key) {
        Input::Get().KeyChanged(key, true);
        Input::Get().KeyChanged(key, false);
        Run(0.5);
    }
    // By Enter alone, which at home would lead to a race.
    bool LeadOnToHome() {
        return RunUntil(
            [this] {
                if (Tutorial().m_currentSavePoint != SavePoint::FTUE_INGAME_END) Tap("Return");
                return IsShown(eScreens::HomeScreen);
            },
            60);
    }
    // The stage that the server has stored.
    int GetStage() const {
        service::Database database(m_data + "service.db");
        return service::Account(database, Profile().id).profile.ftue_stage;
    }
    static void HoldStage(int stage) {
        ChangeAccount([stage](service::Account& account) { account.profile.ftue_stage = stage; });
    }
};

TEST_F(NewcomerTest, IsPaidOnceForEachStageWhereverTheGameEnds) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    const int coins = Coins();
    Press("Privacy/Continue");
    Run(0.1);
    EXPECT_FALSE(Input::Get().Press("Terms/Continue")) << "without consent";
    Press("Agree");
    Press("Terms/Continue");
    Press("Guest");
    ASSERT_TRUE(WaitFor(eScreens::GamePlayScreen));
    EXPECT_FALSE(Tutorial().loginCanvasObject);
    EXPECT_EQ(Coins(), coins + 200);

    Start(true); // left in the race
    ASSERT_TRUE(WaitFor(eScreens::GamePlayScreen)) << "no second login";
    FTUEInGameHandler::Instance->SetStatus(Tutorial().m_currentStage);
    ASSERT_TRUE(RunUntil([&] { return Coins() == coins + 500; }, 10));

    Start(true); // the game was closed after the last lesson
    ASSERT_TRUE(WaitFor(eScreens::FTUERaceResultScreen));
    EXPECT_FALSE(AllVehicleManager::SharedInstance()->m_isAllVehicleManagerInitialized) << "no race behind it";
    Press("Continue"); // opens the case
    ASSERT_TRUE(WaitFor(eScreens::LootCaseOpenScreen));

    Start(true); // left before the case was open
    ASSERT_TRUE(WaitFor(eScreens::FTUERaceResultScreen));
    EXPECT_FALSE(Owns("TAMIRE_STAR_1"));
    ASSERT_TRUE(LeadOnToHome()) << "one key leads on";
    EXPECT_TRUE(Owns("TAMIRE_STAR_1"));
    EXPECT_EQ(GetStage(), 3);

    Start(true);
    ASSERT_TRUE(WaitFor(eScreens::HomeScreen));
    EXPECT_TRUE(FTUEManager::IsTutorialOn());
    Tutorial().SetCurrentSavePoint(SavePoint::FTUE_FINISH);
    ASSERT_TRUE(RunUntil([this] { return GetStage() == 9; }, 10));
    const Ref<Label>& toast = ToastMessage::Instance->m_displayText;
    EXPECT_TRUE(RunUntil([&] { return toast->m_text.find("Gems x20") != std::string::npos; }, 2, 10)) << toast->m_text;

    Start(true);
    ASSERT_TRUE(WaitFor(eScreens::HomeScreen));
    EXPECT_FALSE(FTUEManager::IsTutorialOn());
    EXPECT_EQ(Coins(), coins + 500);
    EXPECT_EQ(CharacterManager::Instance().OwnedSuperStars().size(), 3u);
}

TEST_F(NewcomerTest, IsPaidForARaceThatEndedWithoutANetwork) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    const int coins = Coins();
    Tutorial().SetCurrentSavePoint(SavePoint::FTUE_LOGIN_COMPLETE);
    ASSERT_TRUE(WaitFor(eScreens::GamePlayScreen));
    StopService();
    FTUEInGameHandler::Instance->SetStatus(Tutorial().m_currentStage);
    ASSERT_TRUE(RunUntil([] { return Profile().ftue_stage == 1; }, 20));
    EXPECT_FALSE(PopupManager::Instance->IsPopup()) << "nobody is interrupted who races";
    StartService();
    SceneController::Instance->ShowScreen(eScreens::FTUERaceResultScreen);
    ASSERT_TRUE(LeadOnToHome());
    EXPECT_EQ(Coins(), coins + 500);
    EXPECT_EQ(GetStage(), 3);
}

TEST_F(NewcomerTest, GoesOnAtTheSavePointOfTheStage) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    struct Case {
        int stage;
        eScreens screen;
        bool isPointing, mayGoBack;
    };
    for (const auto& [stage, screen, isPointing, mayGoBack] : {Case{3, eScreens::HomeScreen, true, false},
                                                               {4, eScreens::HomeScreen, true, false},
                                                               {5, eScreens::HomeScreen, true, false},
                                                               {6, eScreens::HomeScreen, false, true},
                                                               {7, eScreens::HomeScreen, false, true},
                                                               {8, eScreens::LeagueTrailComplete, false, true}}) {
        SCOPED_TRACE(stage);
        HoldStage(stage);
        Start(true);
        ASSERT_TRUE(WaitFor(screen));
        EXPECT_EQ(Tutorial().m_currentStage, stage + 1);
        EXPECT_EQ(FTUEManager::IsPointingTheWay(), isPointing);
        EXPECT_EQ(FTUEManager::m_isBackKeyAllowed, mayGoBack);
        Run(0.5);
        EXPECT_EQ(PopupManager::Instance->IsPopup(), stage == 6) << "the new level is told";
    }
}

TEST_F(NewcomerTest, CanTryAgainWhenTheServerDoesNotAnswer) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    Run(0.5);
    for (int press = 0; press < 3; ++press) Tap("Return"); // two pages and a tick, by key
    StopService();
    Tap("Return");
    EXPECT_EQ(Tutorial().m_currentStage, 1) << "it was reported";
    ASSERT_TRUE(RunUntil([] { return Profile().ftue_stage == 0; }, 10)) << "what the server holds";
    EXPECT_TRUE(Tutorial().loginCanvasObject);
    ASSERT_TRUE(RunUntil([this] { return Tap("Return"), PopupManager::Instance->IsPopup(); }, 20))
        << "the network is gone";
    Tap("Return");
    EXPECT_FALSE(PopupManager::Instance->IsPopup()) << "one can close it";
    StartService();
    ASSERT_TRUE(RunUntil([this] { return Tap("Return"), IsShown(eScreens::GamePlayScreen); }, 20));
}

TEST_F(NewcomerTest, MayRideUnderANameOfHisOwn) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    Run(0.5);
    for (int press = 0; press < 3; ++press) Tap("Return");
    Press("Name");
    Run(0.5);
    Input::Get().TextTyped("Ri_der é7!");
    Tap("Return");
    ASSERT_TRUE(WaitFor(eScreens::GamePlayScreen));
    EXPECT_EQ(Profile().username, "Rider7");
}

TEST_F(NewcomerTest, IsGivenOnceWhatWasPromisedToEarlyBirds) {
    m_options.others = {{"pre-registered", "yes"}};
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    ASSERT_TRUE(RunUntil([] { return PlayerPrefsPlus::GetBool("IsPreRegisteredUser"); }, 10))
        << "the tutorial greets them";
    const int coins = Coins();
    HoldStage(9);
    for (int start = 0; start < 2; ++start) {
        Start(true);
        ASSERT_TRUE(WaitFor(eScreens::HomeScreen));
        RunUntil([&] { return Coins() > coins; }, 5, 5);
        EXPECT_EQ(Coins(), coins + 1000);
    }
}

TEST_F(NewcomerTest, IsAnEarlyBirdHoweverLateTheShopSaysSo) {
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    Run(0.5);
    PlayerPrefsPlus::SetBool("IsPreRegisteredUser", true); // as the shop does, while the pages are open
    for (int press = 0; press < 3; ++press) Tap("Return"); // two pages and a tick
    EXPECT_TRUE(PlayerPrefsPlus::GetBool("IsPreRegisteredUser"));
}

TEST_F(NewcomerTest, SeesTheTutorialAgainWithoutBeingPaidAgain) {
    FTUEManager::m_audience = FTUEManager::Audience::Nobody;
    Launch(true);
    HoldStage(9);
    const int coins = Coins();
    FTUEManager::m_audience = FTUEManager::Audience::Everybody;
    Start(true);
    ASSERT_TRUE(WaitForLogin());
    Tutorial().SetCurrentSavePoint(SavePoint::FTUE_LOGIN_COMPLETE);
    ASSERT_TRUE(WaitFor(eScreens::GamePlayScreen));
    FTUEInGameHandler::Instance->SetStatus(2);
    ASSERT_TRUE(RunUntil([] { return FTUEManager::Instance->m_currentStage == 3; }, 10));
    EXPECT_EQ(Coins(), coins + 500) << "of stages that were skipped";
    EXPECT_EQ(GetStage(), 9);
}

} // namespace
