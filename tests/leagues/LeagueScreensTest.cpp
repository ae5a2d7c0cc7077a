// The league's screens as a player uses them, with the real service.
#include "game/backend/BackendDataManager.h"
#include "game/leagues/league/AllLeagueRewardItem.h"
#include "game/leagues/league/LeagueItem.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/records/EndRace.h"
#include "game/results/RaceEndSender.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/leagues/RankedRace.h"
#include "tests/shell/GameTest.h"

#include <utility>

using namespace engine;

namespace {

class LeagueScreensTest : public GameTest {
protected:
    // Also marks the rewards of the first milestones as claimed.
    void WinTrophies(int trophies, int claimed = 0) {
        ChangeAccount([&](service::Account& account) {
            account.ChangeScores().TROPHY = trophies;
            for (int level = 1; level <= claimed; ++level) account.Mark("league_milestone", std::to_string(level));
        });
        BackendDataManager::instance->playerProfileData.data.scores.TROPHY = trophies;
        bool isThere = false;
        LeagueSystemManager::Instance().LoadUserLeagueProgressionData([&] { isThere = true; });
        ASSERT_TRUE(RunUntil([&] { return isThere; }));
    }
    void Claim(const std::string& milestone) {
        Press(milestone + "/Tap");
        Press(milestone + "/Tap"); // an impatient finger
        TakeReward();
    }
    void TakeReward() {
        ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); }));
        EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::RewardPopup);
        Press("Continue");
    }
};

TEST_F(LeagueScreensTest, TheRoadLeadsThroughAllWaitingRewardsAndCloses) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(85); // three milestones: coins, cards and a race case
    const int coins = BackendDataManager::GetCurrency("COIN");
    ASSERT_TRUE(Visit(eScreens::LeagueScreen));
    Press("LeagueScreen/Road");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::LeagueRewardsScreen); }));
    Press("Milestone4/Tap"); // not reached
    Run(0.5);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    Claim("Milestone1");
    EXPECT_EQ(BackendDataManager::GetCurrency("COIN"), coins + 120);
    Claim("Milestone2");
    EXPECT_TRUE(IsShown(eScreens::LeagueRewardsScreen));
    Tap("Return"); // claims the next one
    TakeReward();
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::LeagueScreen); }));
    for (const auto& each : LeagueSystemManager::Instance().m_myLeagueProgression.user_milestone.milestones)
        EXPECT_FALSE(each.can_claim_base_reward);
}

TEST_F(LeagueScreensTest, TheRoadTicksThePromotionsThatWerePaidAlsoAfterLostTrophies) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(255, 7); // league 3 begins at 250
    WinTrophies(90, 7);
    ASSERT_TRUE(Visit(eScreens::LeagueRewardsScreen));
    const Object& places = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Road/Places");
    std::vector<bool> ticks;
    for (std::size_t i = 0; i < places.GetChildCount(); ++i)
        if (places.GetChild(i).m_name == "LeagueRoadTier")
            ticks.push_back(places.GetChild(i).Find("Collected")->IsActive());
    EXPECT_EQ(ticks, (std::vector{false, true, true, false, false, false, false, false}));
}

TEST_F(LeagueScreensTest, ARewardThatCameAfterTheRoadWasOpenedAgainIsNotAskedForTwice) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(85);
    const int coins = BackendDataManager::GetCurrency("COIN");
    ASSERT_TRUE(Visit(eScreens::LeagueRewardsScreen));
    Object& road = ScreenController::Instance->GetCurrentScreen()->GetObject();
    Input::Get().Press("Milestone1/Tap"); // returns before the answer
    road.SetActive(false);
    road.SetActive(true);
    ASSERT_TRUE(RunUntil([&] { return BackendDataManager::GetCurrency("COIN") == coins + 120; }));
    Press("Milestone1/Tap");
    EXPECT_FALSE(Input::Get().Press("Milestone1/Tap"));
    Claim("Milestone2");
}

TEST_F(LeagueScreensTest, ANewSuperstarAtItsEndIsIntroduced) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(600, 11);
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen); // first shows the news
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PramotionDemotionScreen); }));
    Run(3);
    Press("News/Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::LeagueRewardsScreen); }));
    EXPECT_FALSE(ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Back")->IsActive());
    Claim("Milestone12");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperStarUnlockScreen); }));
    EXPECT_NE(CharacterManager::Instance().GetMySuperStar("QUORIN_V_STAR_1"), nullptr);
    Press("SuperStarUnlockScreen/Ground");
    Press("Panel/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
}

TEST_F(LeagueScreensTest, ALateResultsNewsIsToldOnTheNextVisit) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    WinTrophies(120, 5);
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::PVPScreen)) << "not in the player's way";
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PramotionDemotionScreen); }));
    Run(3);
    Press("News/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::PVPScreen)) << "told once";
}

TEST_F(LeagueScreensTest, APlaceThatCouldNotBeLoadedAfterARaceIsAskedForAgain) {
    GoHome();
    LeagueSystemManager& league = LeagueSystemManager::Instance();
    ASSERT_TRUE(RunUntil([&] { return league.IsAllProcessDone(); }));
    StopService();
    bool hasFailed = false;
    league.LoadUserLeagueProgressionData({}, [&] { hasFailed = true; });
    ASSERT_TRUE(RunUntil([&] { return hasFailed; }));
    StartService();
    PopupManager::Instance->HideAll();
    const int next = std::exchange(league.m_myLeagueProgression.user_milestone.next_milestone, 0);
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    EXPECT_TRUE(RunUntil([&] { return league.GetNextTrophy() == next; }));
}

TEST_F(LeagueScreensTest, APressEndsWhatARaceHasBrought) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(30);
    GameManager::instance->isFromGameOver = true;
    GameManager::instance->prevTrophyCount = 0;
    GameManager::instance->prevMilestone = 20;
    EndRace race;
    race.data.results.resize(1);
    race.data.results.front().player_id = BackendDataManager::instance->playerProfileData.data.id;
    race.data.results.front().reward_items.currency = {{"ARENA_RACE_KEY", 3}};
    GameManager::instance->m_endRace = std::make_shared<const EndRace>(race);
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    const Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    Run(0.5);
    ASSERT_TRUE(screen.Find("RaceResult")->IsActive());
    const Object& gains = *screen.Find("RaceResult/Gains");
    EXPECT_EQ(gains.Find("ArenaKeys/ARENA_RACE_KEY")->Get<Label>()->m_text, "+3");
    EXPECT_FALSE(gains.Find("RoadKeys")->IsActive()) << "were in the wallet before";
    Press("Curtain");
    Run(1);
    EXPECT_FALSE(screen.Find("RaceResult")->IsActive());
    EXPECT_TRUE(IsShown(eScreens::LeagueRewardsScreen)) << "where the passed reward waits";
}

TEST_F(LeagueScreensTest, WhatALostRaceCostIsSeenOnceItsAdviceIsClosed) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(30, 1);
    GameManager::instance->isFromGameOver = GameManager::instance->isLastGameLost = true;
    GameManager::instance->prevTrophyCount = 40;
    GameManager::instance->prevMilestone = LeagueSystemManager::Instance().GetNextTrophy();
    auto& match = GamePlayDataManager::Instance().m_matchMakingData = std::make_shared<MatchMakingData>();
    match->m_allPlayers.push_back({.m_superStar = CharacterManager::Instance().GetMySuperStar("KORINNA_STAR_1")});
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    const Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    const Object& result = *screen.Find("RaceResult");
    Run(7);
    ASSERT_TRUE(PopupManager::Instance->IsPopup());
    EXPECT_FALSE(result.IsActive());
    EXPECT_EQ(screen.Find("League/Ahead/Road/Label")->Get<Label>()->m_text, "40/50") << "until then";
    PopupManager::Instance->Hide();
    Run(0.5);
    EXPECT_TRUE(result.IsActive());
    EXPECT_EQ(result.Find("Gains/Cups/Change")->Get<Label>()->m_text, "-10");
}

TEST_F(LeagueScreensTest, AStepUpIsToldOnceAfterTheRaceWithItsReward) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    const auto race = [this] {
        RankedRace won;
        won.Start(CharacterManager::Instance().OwnedSuperStars().front()->m_characterId);
        ASSERT_TRUE(RunUntil([&] { return won.IsDecided(); }));
        GameManager::instance->prevTrophyCount = BackendDataManager::GetScores().TROPHY;
        bool isSettled = false;
        RaceEndSender::Instance->Send(won.match, won.result, true, [&] { isSettled = true; });
        ASSERT_TRUE(RunUntil([&] { return isSettled; }));
    };
    const auto comesToNews = [this] { return RunUntil([this] { return IsShown(eScreens::PramotionDemotionScreen); }); };
    WinTrophies(90, 4);
    race();
    ASSERT_TRUE(Visit(eScreens::RaceResultScoreBoardScreen));
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    Run(4);
    EXPECT_TRUE(IsShown(eScreens::RaceResultScoreBoardScreen)) << "one thing after the other";
    PopupManager::Instance->HideAll();
    ASSERT_TRUE(comesToNews());
    Run(3);
    const Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    EXPECT_EQ(screen.Find("Promotion/News/Name")->Get<Label>()->m_term, "KEY_LEAGUE_IRON");
    Press("News/Continue");
    Run(1);
    EXPECT_EQ(screen.Find("Prize/Rewards")->GetChildCount(), 2u);
    Press("Prize/Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
    ASSERT_TRUE(Visit(eScreens::RaceResultScoreBoardScreen));
    Run(4);
    EXPECT_TRUE(IsShown(eScreens::RaceResultScoreBoardScreen)) << "only once";

    WinTrophies(60, 4); // down and up again: no second reward
    EXPECT_GT(LeagueSystemManager::Instance().GetNextTrophy(), 90) << "nor is one promised";
    Press("RaceResultScoreBoardScreen/Continue");
    ASSERT_TRUE(comesToNews());
    EXPECT_TRUE(screen.Find("Demotion")->IsActive());
    Press("Demotion/Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
    WinTrophies(90, 4);
    race();
    ASSERT_TRUE(Visit(eScreens::RaceResultScoreBoardScreen));
    ASSERT_TRUE(comesToNews());
    Run(3);
    Press("News/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPScreen); }));
}

TEST_F(LeagueScreensTest, TheLeaderboardFollowsThePlayer) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(1000, 17);
    ASSERT_TRUE(Visit(eScreens::LeagueScreen));
    Press("LeagueScreen/Riders");
    EXPECT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().m_myLeaderBoard.local.score == 1000; }));
}

TEST_F(LeagueScreensTest, TheEndOfTheRoadGivesItsRewardAndPromisesNoOther) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    ASSERT_TRUE(Visit(eScreens::LeagueScreen));
    const Object& next = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Next");
    WinTrophies(2599, 25);
    EXPECT_TRUE(next.IsActive());
    WinTrophies(2600, 25);
    EXPECT_FALSE(next.IsActive());
    WinTrophies(2590, 25);
    EXPECT_FALSE(next.IsActive()) << "was reached before";
    GameManager::instance->isFromGameOver = true;
    GameManager::instance->prevTrophyCount = 2599;
    GameManager::instance->prevMilestone = 2600;
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    Run(0.5);
    Press("Curtain");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::LeagueRewardsScreen); })) << "right after the race";
}

TEST_F(LeagueScreensTest, BackClosesWhatLiesAboveTheScreenFirst) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    ASSERT_TRUE(Visit(eScreens::LeagueScreen));
    const Object& screen = ScreenController::Instance->GetScreen(eScreens::LeagueScreen)->GetObject();
    for (const auto& [button, name] : {std::pair{"LeagueScreen/Riders", "Leaderboard"}, {"Tier4", "AllRewards"}}) {
        Press(button);
        EXPECT_TRUE(screen.Find(name)->IsActive()) << name;
        Input::Get().m_onBack.Raise();
        EXPECT_FALSE(screen.Find(name)->IsActive()) << name;
        EXPECT_TRUE(IsShown(eScreens::LeagueScreen));
    }
    Input::Get().m_onBack.Raise();
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
}

TEST_F(LeagueScreensTest, TheLeaguesProgressTakesWhatWaitsThere) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().IsAllProcessDone(); }));
    WinTrophies(90);
    const int coins = BackendDataManager::GetCurrency("COIN");
    ASSERT_TRUE(Visit(eScreens::TrophiesEarnedScreen));
    EXPECT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().GetRewardsListTobeClaimed(1, 90).empty(); }));
    EXPECT_EQ(BackendDataManager::GetCurrency("COIN"), coins + 120);
    Press("TrophiesEarnedScreen/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::RaceRewardScreen); }));
}

TEST(LeagueNumbers, AreShortAndTheRoadFillsInSteps) {
    for (const auto& [value, text] :
         {std::pair{499, "499"}, {1500, "1.5K"}, {1999, "2K"}, {249999, "249K"}, {1499999, "1.5KK"}})
        EXPECT_EQ(LeagueItem::GetMinimizedValue(value), text);
    for (const auto& [trophies, fill] : {std::pair{99, 0.0f}, {100, 0.5f}, {150, 0.75f}, {200, 1.0f}, {300, 1.0f}})
        EXPECT_EQ(GetPlaceFill(trophies, 100, 300), fill);
}

} // namespace
