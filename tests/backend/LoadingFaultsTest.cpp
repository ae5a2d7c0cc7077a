// The game asks again for what it could not load, and says so when the player has to wait.
#include "FaultsTest.h"

#include "game/backend/ozyx/GameData.h"
#include "game/home/launch/StartNotice.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/shell/GameManager.h"
#include "game/tutorial/FTUEManager.h"

#include "engine/text/Localisation.h"
#include "engine/text/Text.h"

using namespace engine;

class LoadingFaultsTest : public FaultsTest {
protected:
    // The audience is static. The tutorial test sets it to Newcomers, and later tests would start
    // with that too.
    ~LoadingFaultsTest() override { FTUEManager::m_audience = FTUEManager::Audience::Nobody; }
};

TEST_F(LoadingFaultsTest, TheGameStartsWhateverGetsLost) {
    // The page comes with status 200, so only its body shows that it is not the answer. Each fault
    // is used up by one request, so a second one gets through.
    for (const char* page : {"profile/register", "master_config.json", "preferences"})
        m_proxy.SpoilNext(page, {ForeignPage});
    m_proxy.SpoilNext("ftue_reward.json", {ForeignError});
    m_proxy.SpoilNext("inventory", {ServerDown});
    m_proxy.SpoilNext("play/grindlap/profile", {AnswerWithoutData});
    StartNotice::Prepare({.term = "START_SET_ASIDE", .isFinal = false}); // as after a damaged saved game
    m_world.LoadScene("StartNotice");
    Run(0.5);
    Tap("Return");
    ASSERT_TRUE(RunUntil([this] { return IsHome(); }));
    EXPECT_FALSE(CharacterManager::Instance().OwnedSuperStars().empty());
    EXPECT_FALSE(GameManager::instance->currentSelectedCharId.empty());

    // Closing an error must not answer a question that comes later.
    PopupManager& popups = *PopupManager::Instance;
    popups.HideAll();
    // An error is shown and closed first, so that anything left over from it would meet the
    // question below.
    popups.GenericErrorPopup("error", 1, "ERROR");
    Run(0.5);
    Tap("Return");
    EXPECT_FALSE(popups.IsPopup());
    int answer = -1;
    popups.ShowPopup(ePopupName::GenericPopup, "Quit?", "", false, 0, [&](int button) { answer = button; });
    // The question must survive this call: -1 means that no button has been reported to its
    // callback.
    popups.RemoveInternetPopUp();
    EXPECT_EQ(answer, -1);
}

// The build has no copy of this file.
TEST_F(LoadingFaultsTest, AStartThatWaitsForAFileSaysSo) {
    m_proxy.SpoilAll("ftue_reward.json", ServerDown);
    Launch();
    // The popup looked for below must be a new one, so this first waits until the inventory has
    // come.
    ASSERT_TRUE(RunUntil([] {
        const auto& backend = BackendDataManager::instance;
        return backend && !backend->playerInventoryData.superStar._SuperStarDetails.empty();
    })) << "the login, which closes the first message";
    EXPECT_TRUE(RunUntil(IsPopup));
    // Nothing is tapped from here on: the game has to repeat the request, close its message and go
    // on by itself.
    m_proxy.SpoilNone();
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
    EXPECT_FALSE(IsPopup());
}

TEST_F(LoadingFaultsTest, TheTutorialWaitsForItsRaceAndSaysSo) {
    FTUEManager::m_audience = FTUEManager::Audience::Newcomers;
    const auto isGreeting = [] { return FTUEManager::Instance && FTUEManager::Instance->loginCanvasObject; };
    m_proxy.SpoilAll("ftue_matchmaking.json", ServerDown);
    Launch();
    ASSERT_TRUE(RunUntil([] { return Gems() > 0; })) << "the profile, which closes the first message";
    EXPECT_TRUE(RunUntil(IsPopup));
    // The tutorial must not greet the player while the race it leads to is still missing.
    EXPECT_FALSE(isGreeting());
    m_proxy.SpoilNone();
    EXPECT_TRUE(RunUntil(isGreeting));
    EXPECT_FALSE(IsPopup());
}

TEST_F(LoadingFaultsTest, MaintenanceIsToldAndNotWhatFailsByIt) {
    const std::string config = ReadFile(GameFolder() + "content/master_config.json");
    // A fault with a status other than 0 is answered by the proxy alone, so the game gets this
    // edited copy with status 200 and the server is not asked.
    m_proxy.SpoilAll("master_config.json", {200, Replace(config, R"("is_sum": false)", R"("is_sum": true)")});
    // Registration fails at the same time. Its error must not be stacked on the maintenance
    // message, hence the count of one popup after five seconds.
    m_proxy.SpoilAll("profile/register", ServerDown);
    Launch();
    ASSERT_TRUE(RunUntil(IsPopup));
    Run(5);
    EXPECT_EQ(PopupManager::Instance->m_popupStack.size(), 1u);
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->_TextTitle->m_text,
              Localisation::Get().Translate("TITLE_SUM"));
}

TEST_F(LoadingFaultsTest, ANextSeasonThatDidNotComeIsAskedForAgainWithoutAWord) {
    GoHome();
    // Requests still under way from the start are finished first, so that the fault meets only
    // what is asked for afterwards.
    Http::Get().WaitForAll(60);
    SeasonManager& season = SeasonManager::Instance();
    m_proxy.SpoilAll("/progression", ServerDown);
    // The season ended a minute ago by the server's clock, so the time remaining is negative until
    // a new end time arrives.
    season.dt_endTime = OzyX::GameData::ServerNow() - TimeSpan::FromSeconds(60);
    Run(5);
    Http::Get().WaitForAll(60);
    EXPECT_FALSE(IsPopup()) << "the player has not asked for it";
    m_proxy.SpoilNone();
    EXPECT_TRUE(RunUntil([&] { return season.timeRemaining() > TimeSpan(); }));
}

TEST_F(LoadingFaultsTest, AnInboxThatDidNotComeIsAskedForAgain) {
    // The fault is set before the game starts, so no earlier answer can fill the list.
    m_proxy.SpoilAll("/inbox", ServerDown);
    GoHome();
    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    const Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    const Object& text = *screen.Find("Empty");
    ASSERT_TRUE(RunUntil([&] { return text.IsActive(); }));
    EXPECT_EQ(text.Get<Label>()->m_term, "SOMETHING_WENT_WRONG");
    m_proxy.SpoilNone();
    PopupManager::Instance->HideAll();
    Press("Tabs/News");
    // The list has to fill on the same screen, without leaving it, and the error text has to go.
    EXPECT_TRUE(RunUntil([&] { return screen.Find("List/Items/WELCOME"); }));
    EXPECT_FALSE(text.IsActive());
}
