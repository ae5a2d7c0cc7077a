// A race counts once, whatever happens to the reports of its start and its end.
#include "FaultsTest.h"

#include "game/backend/OzyXManager.h"
#include "game/campaign/race/CampaignEndSender.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/race/GameEventManager.h"
#include "game/results/RaceEndSender.h"
#include "game/shell/GameManager.h"
#include "game/shell/screens/ScreenController.h"
#include "service/Clock.h"

using namespace engine;

// Checks that ranked and story races count and cost once when the reports of their start or end
// are refused, delayed or cut off by a restart. Ranked results go through RaceEndSender, which
// keeps a result until the service has taken or finally refused it. Story races take their id from
// CampaignEndSender's StoreRaceId at the start, and Send reports their end. The helpers run the
// game until a callback has come, so tests can look at the state straight after them.
class RaceFaultsTest : public FaultsTest {
protected:
    // Settled does not mean delivered: the callback also comes when the result is merely kept for
    // a later try, which IsKeeping tells. The race needs a match id from the service.
    void SendResult(const RankedRace& race) {
        EXPECT_FALSE(race.match.empty());
        bool isSettled = false;
        RaceEndSender::Instance->Send(race.match, race.result, true, [&] { isSettled = true; });
        EXPECT_TRUE(RunUntil([&] { return isSettled; }));
    }
    static bool IsKeeping() { return RaceEndSender::Instance->IsKeeping(); }
    static int CountRaces() { return BackendDataManager::GetScores().TOTAL_MATCH; }

    // Returns the energy that is left.
    int StartStoryRace() {
        // A failed start has no callback here, so the optional stays empty, the wait runs out and
        // value() throws instead of returning a made-up energy.
        std::optional<int> energy;
        OzyXManager::instance->Campaign_StartRace([&](const auto& reply) { energy = reply.m_energy.energy; }, {},
                                                  "CAMPAIGN_DUST_ROAD", "DUST_ROAD_ACT_1", "CHAPTER_1_1", "1", "normal",
                                                  "MORTVALE_STAR_1", CampaignEndSender::Instance->StoreRaceId());
        EXPECT_TRUE(RunUntil([&] { return energy.has_value(); }));
        return energy.value();
    }
    // False means that the report did not get through, not that the race was lost: it is always
    // sent as won.
    bool WinStoryRace() {
        return Succeeds([](auto done, auto failure) { CampaignEndSender::Instance->Send(true, 0, done, failure); });
    }
};

TEST_F(RaceFaultsTest, NoForeignAnswerTakesAResult) {
    GoHome();
    int races = 0;
    for (const Fault& fault : {ForeignPage, EmptyAnswer, ForeignError, ServerDown, AnswerWithoutData, ServerError}) {
        SCOPED_TRACE(std::to_string(fault.status) + fault.body);
        const RankedRace race = Race();
        m_proxy.SpoilAll("/end", fault);
        SendResult(race);
        EXPECT_TRUE(IsKeeping());
        EXPECT_NE(ReadFile(m_preferences).find(race.match), std::string::npos) << "on the disk at once";
        PopupManager::Instance->HideAll();
        m_proxy.SpoilNone();
        // Nothing is sent again by the test. Once the proxy lets answers through, the sender has
        // to deliver the kept result by itself.
        EXPECT_TRUE(RunUntil([] { return !IsKeeping(); }));
        ++races;
    }
    EXPECT_TRUE(RunUntil([&] { return CountRaces() == races; })) << CountRaces();

    RankedRace race = Race();
    // A key that the service does not know must not cost the result either. After six races in the
    // loop, the count has to reach seven.
    OzyX::UserData::SetAuthKey("of another login");
    SendResult(race);
    EXPECT_EQ(CountRaces(), races + 1);
    // A final refusal has to end the matter, or the result would be kept and sent again without
    // end.
    race.match = "NO_SUCH_MATCH"; // finally refused by the service
    SendResult(race);
    EXPECT_FALSE(IsKeeping());
}

TEST_F(RaceFaultsTest, NobodyRidesAsHisOpponentWhenTheServerNamesALostSuperstar) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // One of the two opponents names a superstar that the game lacks. No player may be left in the
    // list, not even the other one, and a popup has to tell of it.
    m_proxy.SpoilAll("/opponents/" + std::to_string(star->GetCurrentPower()),
                     {200, R"({"status":{"code":200},"data":[{"id":"1","selected_char":{"item_id":"LOST_STAR"}},
                              {"id":"2","selected_char":{"item_id":"KORINNA_STAR_1"}}]})"});
    PressInTurn({"Quick"});
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SearchingPlayersScreen); }));
    EXPECT_TRUE(GamePlayDataManager::Instance().m_matchMakingData->m_allPlayers.empty());
    EXPECT_TRUE(RunUntil(IsPopup)) << "the player is told";
}

TEST_F(RaceFaultsTest, ASlowSearchShowsOnItsButtonUntilItFails) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    const auto says = [this](const std::string& text) {
        const Object& button = *m_world.FindTagged("ScreenController")->Find("PVPScreen/Extras/Quick");
        return button.GetInChildren<Label>()->m_text == text;
    };
    // The failure is held back for a second, which leaves time to see the button's text change
    // before the search ends.
    m_proxy.SpoilAll("/character", {503, "", true, std::chrono::seconds(1)});
    PressInTurn({"Quick"});
    Run(0.1);
    EXPECT_TRUE(says("Finding racers"));
    EXPECT_FALSE(Input::Get().Press("Quick")) << "it is pressed already";
    EXPECT_TRUE(RunUntil([&] { return says("Quick race"); }));
}

TEST_F(RaceFaultsTest, AResultThatWaitsForStarPowerHoldsUpNoOther) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return !ChallengesManager::Instance->activeChallenges.empty(); }));
    ChangeAccount([](service::Account& account) { account.ChangeScores().LEVEL = 3; }); // challenges are open
    const auto task = ChallengesManager::Instance->activeChallenges.front();
    // The two races bring 60 points each. With a target of 1000 the task is still open after them,
    // and its progress of 120 can be read.
    task->challengeData.event_key = "GAIN_X_AMOUNT_OF_PLAYER_XP", task->challengeData.x_value = "1000";
    const RankedRace tired = Race();
    // The path holds the match id, so this refusal meets the first race alone. The second fails
    // just once and must get through while the first is still waiting.
    m_proxy.SpoilAll(tired.match + "/end", {400, R"({"status":{"code":1590009}})"}); // its rider must rest
    SendResult(tired);
    const RankedRace next = Race();
    m_proxy.SpoilNext(next.match + "/end", {ServerDown});
    SendResult(next);
    PopupManager::Instance->HideAll();
    EXPECT_TRUE(RunUntil([] { return CountRaces() == 1; }));
    EXPECT_TRUE(IsKeeping());
    m_proxy.SpoilNone();
    EXPECT_TRUE(RunUntil([] { return CountRaces() == 2; }));
    EXPECT_EQ(task->progress, 2 * 60) << "the experience of both";
}

// Whoever plays on another server for a while is another player there.
TEST_F(RaceFaultsTest, AResultWaitsForThePlayerWhoRodeIt) {
    GoHome();
    const std::string player = OzyX::UserData::UserId();
    const RankedRace race = Race();
    StartStoryRace();
    m_proxy.SpoilAll("/end", ServerDown);
    SendResult(race);
    ASSERT_FALSE(WinStoryRace());
    // The game closes before its service, and the folder changes while neither runs, since both
    // keep their files in it.
    const auto changeServer = [this](const std::string& folder) {
        Close();
        StopService();
        SetDataFolder(folder);
        StartService();
        GoHome();
    };
    changeServer(FreshFolder());
    // Gives the sender time in which it could wrongly report the other player's race.
    Run(5);
    EXPECT_NE(OzyX::UserData::UserId(), player);
    EXPECT_FALSE(IsKeeping()) << "nothing of this player";
    changeServer(m_folder);
    EXPECT_EQ(OzyX::UserData::UserId(), player);
    const auto isStoryWon = [&] {
        // Looks into the service's own database. The mark joins chapter, difficulty and race
        // number as StartStoryRace has passed them.
        service::Database database(DataFolder() + "service.db");
        return service::Account(database, player).IsMarked("campaign_reward", "CHAPTER_1_1 normal 1");
    };
    EXPECT_TRUE(RunUntil([&] { return CountRaces() == 1 && isStoryWon(); }));
}

TEST_F(RaceFaultsTest, AStoryRaceIsPaidOnceWhenTheGameIsClosedBeforeItOpens) {
    GoHome();
    const int energy = StartStoryRace();
    Kill();
    GoHome();
    // The first start was paid but its race never opened, so starting again must leave the same
    // energy.
    EXPECT_EQ(StartStoryRace(), energy);
    GamePlayDataManager::Instance().m_selectedGameMode = GAME_MODE::eCAMPAIGN;
    // From the countdown on the race counts as ridden, so the next start has to cost energy again.
    GameEventManager::Instance().OnCountDownStart();
    Close();
    GoHome();
    EXPECT_LT(StartStoryRace(), energy) << "that race was ridden";
}

// Its race was left, but started again at once: no frame passes between the newer answer and the late one.
TEST_F(RaceFaultsTest, AStartWhoseAnswerComesLateLeavesTheNewerOneOpen) {
    GoHome();
    PressInTurn({"HomeScreen/Play", "Campaign", "CAMPAIGN_DUST_ROAD"});
    // The comma presses the act and still yields false, so it is pressed again until the race view
    // shows.
    ASSERT_TRUE(RunUntil([this] {
        return IsShown(eScreens::CampaignRaceViewScreen) || (Input::Get().Press("DUST_ROAD_ACT_1"), false);
    }));
    PressInTurn({"CutScenePopup/Skip", "Race1/Body/Disc", "DoubleChar/Skip", "Buttons/Ride", "Player", "Row/Card"});
    m_proxy.SpoilNext("race/start", {AnswerLate});
    PressInTurn({"CampaignVsScreen/Race"});
    ASSERT_TRUE(Visit(eScreens::HomeScreen) && Visit(eScreens::CampaignVsScreen));
    PressInTurn({"CampaignVsScreen/Race"});
    // By now both starts are answered, the older one last. If it replaced the newer race, the win
    // below would be reported for a race that is no longer open.
    Http::Get().WaitForAll(60);
    EXPECT_TRUE(WinStoryRace());
}

TEST_F(RaceFaultsTest, ABikeThatWasRepairedStaysWholeWhenItsRaceIsAnsweredLate) {
    GoHome();
    const auto star = CharacterManager::Instance().GetMySuperStar("MORTVALE_STAR_1");
    const auto repair = [&](auto success, auto failure) {
        OzyXManager::instance->UpdateBikeRepairStatus(success, failure, star->m_characterId, "full");
    };
    RankedRace race = Race();
    race.result.deducted_health = 80;
    StartStoryRace();
    // Both senders go through the same steps, as the answers to both ends can carry the bike's
    // health.
    const std::function<void()> ends[] = {
        [&] { RaceEndSender::Instance->Send(race.match, race.result, true, [] {}); },
        [] { CampaignEndSender::Instance->Send(true, 1'000'000, [] {}, {}); },
    };
    for (const auto& end : ends) {
        m_proxy.SpoilNext("/end", {AnswerLate});
        end();
        // The report has to leave before the repair, so that its late answer tells of the bike as
        // it was before.
        Run(0.2);
        EXPECT_TRUE(Succeeds(repair));
        Http::Get().WaitForAll(60);
        Run(0.1);
        EXPECT_EQ(star->m_upgradeHealth, 100);
    }
}

TEST_F(RaceFaultsTest, ChallengesOfARaceThatCouldNotBeReportedCountAfterARestart) {
    service::ReadMachineClock = [] { return DateTime(2026, 2, 6, 8); }; // no midnight comes
    constexpr const char* VisitTheStore = "NEW_USER_1_3";               // of each player's first day
    const auto find = [] { return ChallengesManager::Instance->GetActiveChallengeDetails(VisitTheStore); };
    const auto isKept = [this] { return ReadFile(m_preferences).find(VisitTheStore) != std::string::npos; };
    GoHome();
    ASSERT_TRUE(RunUntil(find));
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 3;
    m_proxy.SpoilAll("/challenges", ServerDown);
    ChallengesManager::CountInMenu(CHALLENGE_ID::VISIT_STORE_X_TIMES_IN_A_DAY, find()->GetTarget());
    ASSERT_TRUE(RunUntil(isKept));
    // In the first round the completion comes from the preferences, is reported and then struck
    // from them. In the second just the service can still know of it.
    for (const char* source : {"what was kept", "the server"}) {
        Kill();
        GoHome();
        ASSERT_TRUE(RunUntil(find));
        EXPECT_TRUE(RunUntil([&] { return find()->isCompleted; }, 10)) << "by " << source;
        Http::Get().WaitForAll(60);
        EXPECT_FALSE(isKept()) << "is done";
    }
}

TEST_F(RaceFaultsTest, TheNewsOfANewLeagueTellItsPrizeAlsoAfterARestart) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    // With 90 trophies a single result is enough to change the league. The game is killed before
    // it has shown the news, so the next start must still know the prize.
    ChangeAccount([](service::Account& account) { account.ChangeScores().TROPHY = 90; });
    SendResult(Race());
    Kill();
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().HasTierChanged(); }));
    ASSERT_TRUE(Visit(eScreens::PramotionDemotionScreen));
    Run(3);
    PressInTurn({"News/Continue"});
    Run(1);
    ASSERT_TRUE(IsShown(eScreens::PramotionDemotionScreen)) << "without a prize it closes";
    const Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    EXPECT_EQ(screen.Find("Prize/Rewards")->GetChildCount(), 2u) << "coins and gems";
}
