// A new level's popup brings the rewards of all levels that are still unclaimed.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/home/GameLaunchPopupManager.h"
#include "game/lobby/RaceManager.h"
#include "game/player/AfterLevelUp.h"
#include "game/player/ContentUnlockPopup.h"
#include "game/player/LevelProgress.h"
#include "game/player/LevelUpPanel.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/records/PlayerLevelProgression.h"
#include "game/results/RaceResultHeader.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/UIHUD.h"
#include "game/tutorial/FTUEManager.h"
#include "tests/shell/GameTest.h"
#include "tests/shell/RunningGame.h"

#include "engine/core/DateTime.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace {

class LevelUpTest : public GameTest {
protected:
    // As if the game had ended after a race, before it could show the popup or store the level.
    static void Reach(int level) {
        // The service gets the experience at which the level begins, while the game's own copy
        // gets only the level number. The level must exist in the table, as the result of
        // FindLevel is used unchecked.
        ChangeAccount([level](service::Account& account) {
            account.ChangeScores().XP = GetPlayerLevels().FindLevel(level)->min_score;
        });
        Profile().scores.LEVEL = level;
    }
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static int Coins() { return Profile().wallet.GetCurrency("COIN"); }
};

TEST(LevelProgress, BeginsAfreshWithEachLevel) {
    EXPECT_EQ((LevelProgress{.experience = 375, .start = 375, .end = 675}).GetFill(), 0);
    const LevelProgress half{.experience = 525, .start = 375, .end = 675};
    EXPECT_EQ(half.GetFill(), 0.5f);
    // 525 - 375 = 150 of the 675 - 375 = 300 that the level spans, which is also the half above.
    EXPECT_EQ(half.Write(), "150/300"); // as the bar beside it
    // 900 lies 525 above the start, but the text stops at the level's span of 300.
    EXPECT_EQ((LevelProgress{.experience = 900, .start = 375, .end = 675}).Write(), "300/300") << "the last level";
}

TEST_F(LevelUpTest, ClaimsEveryLevelThatIsOpenOnce) {
    GoHome();
    Reach(3);
    const int coins = Coins();
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    // Waits for the first change of the coins only. The exact sum below therefore also demands
    // that the three rewards, 900 coins together, arrive in one update.
    ASSERT_TRUE(RunUntil([&] { return Coins() > coins; }));
    EXPECT_EQ(Coins(), coins + 250 + 300 + 350);
    Press("Continue");
    Press("Continue"); // of the season that the level opens
    EXPECT_FALSE(PopupManager::Instance->IsPopup());

    // With nothing left to claim, opening the popup again must neither pay a second time nor end
    // in an error popup on top of it.
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    Run(1);
    EXPECT_EQ(Coins(), coins + 250 + 300 + 350);
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::LevelUpPopup) << "without an error";
}

TEST_F(LevelUpTest, TheBackKeyHidesNothingThatItOpens) {
    GoHome();
    Reach(3);
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    // The back key closes the level's popup, and that opens the next one. If the key's handler hid
    // the current popup only afterwards, it would take away the new one, so the content popup must
    // still be there.
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(PopupManager::Instance->IsPopup());
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::ContentUnlockPopup);
    Input::Get().m_onBack.Raise();
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
}

// It asks for the reward, and again whenever the error that covers it is closed.
TEST_F(LevelUpTest, CanBeLeftWithoutAConnection) {
    GoHome();
    Reach(3);
    OzyX::OzyXSetting::Instance().dummyDisableInternetStat = true;
    // The error is closed in two ways, by its own button and by hiding all popups at once. In both
    // cases two presses of Continue must lead out, and the reward is still unclaimed for the
    // second round.
    for (const bool isAtOnce : {false, true}) {
        PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
        // There is no wait here: without a connection the error already covers the level's popup
        // when ShowToClose returns.
        ASSERT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::GenericErrorPopup);
        if (isAtOnce) PopupManager::Instance->HideAll();
        else Press("Buttons/Ok");
        Press("Continue");
        Press("Continue"); // of what the level opens
        EXPECT_FALSE(PopupManager::Instance->IsPopup());
    }
}

TEST_F(LevelUpTest, TheResultsCountTheNewLevelAsAllOtherScreensDo) {
    GoHome();
    Reach(2);
    const ProgressionData level = *GetPlayerLevels().FindLevel(2);
    // The level's span, not its upper limit, stands behind the slash.
    const std::string end = "/" + std::to_string(level.max_score - level.min_score);
    auto& header = *m_world.Instantiate(FindTemplate("Race/ResultHeader"))->Get<RaceResultHeader>();
    // 30 points below the start of level 2 would be negative within that level, so the header
    // shows 0. 30 points above it shows 30.
    header.Show(static_cast<float>(level.min_score - 30)); // as before the race
    EXPECT_EQ(header.m_experience->m_text, "0" + end);
    header.ShowExperience(static_cast<float>(level.min_score + 30));
    EXPECT_EQ(header.m_experience->m_text, "30" + end);
}

// Without the race's popup: the game was closed, or the result was counted late.
TEST_F(LevelUpTest, IsToldAtHomeBeforeAnythingElseAndThenWhatItOpens) {
    GoHome();
    Reach(5);
    // Or the home screen, which looks again every now and then, may go on to the daily rewards.
    Preferences::Get().SetInt("DailyFirstLogin", DateTime::UtcNow().DayOfYear());
    // GetCurrentPopup is asked only if there is a popup; otherwise the answer is NONE, which the
    // comparisons below can use.
    const auto shown = [] {
        const PopupManager& popups = *PopupManager::Instance;
        return popups.IsPopup() ? popups.GetCurrentPopup()->m_popupName : ePopupName::NONE;
    };
    GameLaunchPopupManager::Instance().ShowLaunchPopup();
    ASSERT_EQ(shown(), ePopupName::LevelUpPopup);
    // IsOpen turns false while the popup is still on the screen, as the Continue below shows.
    // Waiting for it lets the claim finish first.
    ASSERT_TRUE(RunUntil([] { return !LevelUpPanel::IsOpen(); }));
    Press("Continue");
    ASSERT_EQ(shown(), ePopupName::ContentUnlockPopup);
    EXPECT_EQ(FindNamed<Label>(PopupManager::Instance->GetCurrentPopup()->GetObject(), "Content/Name").m_term,
              "KEY_RACE_VAULTRUN");
    Press("Continue");
    EXPECT_EQ(SceneController::GetCurrentScreen(), eScreens::HomeScreen) << "no race, no results";
    // The same level must not be told twice, though another popup may come in its place. HideAll
    // then clears the way for the next level.
    GameLaunchPopupManager::Instance().ShowLaunchPopup();
    EXPECT_NE(shown(), ePopupName::LevelUpPopup);
    PopupManager::Instance->HideAll();
    Reach(6); // by another late result
    GameLaunchPopupManager::Instance().ShowLaunchPopup();
    EXPECT_EQ(shown(), ePopupName::LevelUpPopup);
}

class LevelUpExchangeTest : public LevelUpTest {
protected:
    // The level brings a superstar whom the player has.
    void ReachAndOpen() {
        GoHome();
        Preferences::Get().SetInt("DailyFirstLogin", DateTime::UtcNow().DayOfYear()); // no daily rewards in between
        // Level and superstar must both be in the account before the popup asks for the reward.
        // Only then does the level's own superstar meet one that the player has and get exchanged.
        Reach(5);
        RewardItem superstar;
        superstar.inventory = {{"OTTO_VELMIRE_STAR_1", 1}};
        ChangeAccount([&](service::Account& account) { account.Give(superstar); });
        GameLaunchPopupManager::Instance().ShowLaunchPopup(); // as home does, or it would follow with the same level
    }
    // Continues through all popups and tells which ones there were.
    static std::string ReadOn() {
        // Each name is followed by a blank, so the expected texts end in one. A popup without a
        // Continue to press ends the reading with "...", where the loop would otherwise run
        // forever.
        std::string read;
        while (PopupManager::Instance->IsPopup()) {
            read += ToName(PopupManager::Instance->GetCurrentPopup()->m_popupName) + " ";
            if (!Input::Get().Press("Continue")) return read + "...";
        }
        return read;
    }
};

TEST_F(LevelUpExchangeTest, IsToldOnceAndWithoutThatOfTheRaceBefore) {
    ReachAndOpen();
    ASSERT_TRUE(RunUntil([] { return !LevelUpPanel::IsOpen(); }));
    OtherApiUpdates race; // waits for a screen of its own
    race.liquidate = {{"KORINNA_STAR_1", 1, {{"GEMS", 100}}}};
    GameManager::instance->UpdateLocalData(nullptr, &race);
    // Two exchanges are known by now, that of the level and that of the race, but only one
    // LiquidatePopup may appear among the level's news.
    EXPECT_EQ(ReadOn(), "LevelUpPopup CharacterUnlockPopup LiquidatePopup ContentUnlockPopup ");
    // Opened once more for the same level, the popup leads to what the level opens but no longer
    // to the superstar or the exchange.
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    EXPECT_EQ(ReadOn(), "LevelUpPopup ContentUnlockPopup ");
}

TEST_F(LevelUpExchangeTest, IsToldAtHomeIfItsAnswerComesLate) {
    ReachAndOpen();
    // ReadOn lets no time pass of its own, so the popups are read before the claim is answered.
    // The superstar and the exchange are missing here and have to follow at home after the wait.
    EXPECT_EQ(ReadOn(), "LevelUpPopup ContentUnlockPopup ");
    ASSERT_TRUE(RunUntil([] { return !LevelUpPanel::IsOpen(); }));
    GameLaunchPopupManager::Instance().ShowLaunchPopup();
    EXPECT_EQ(ReadOn(), "CharacterUnlockPopup LiquidatePopup ");
}

using LevelNewsTest = RunningGame;

// The first launch brings the account into being, the second claims the new level's reward, the
// third tells what it opens, and the last goes straight on to the daily rewards. Nobody presses
// Continue in the second, so that news is still owed when the game starts again.
TEST_F(LevelNewsTest, FollowAtTheNextStartIfTheGameWasClosedOnTheNewLevel) {
    const auto waitFor = [this](ePopupName name) {
        return RunUntil(
            [name] {
                const PopupManager& popups = *PopupManager::Instance;
                return popups.IsPopup() && popups.GetCurrentPopup()->m_popupName == name;
            },
            3);
    };
    // A fatal failure inside a helper ends only the helper; the macro makes it end the test too.
    ASSERT_NO_FATAL_FAILURE(Launch(true));
    ChangeAccount(
        [](service::Account& account) { account.ChangeScores().XP = GetPlayerLevels().FindLevel(3)->min_score; });
    ASSERT_NO_FATAL_FAILURE(Launch(true));
    ASSERT_TRUE(waitFor(ePopupName::LevelUpPopup));
    ASSERT_TRUE(RunUntil([] { return !LevelUpPanel::IsOpen(); }, 5)) << "its reward was not claimed";
    // The file is read while the game still runs, so the claim must have been stored at once and
    // not just on closing.
    EXPECT_TRUE(ReadFile(m_data + "preferences.json").find("m_levelUpClaimed") != std::string::npos)
        << "the game may be killed now";
    ASSERT_NO_FATAL_FAILURE(Launch(true));
    EXPECT_TRUE(waitFor(ePopupName::ContentUnlockPopup));
    Start(true);
    EXPECT_TRUE(WaitFor(eScreens::DailyLoginRewardScreen)) << "the news come once";
}

// A race that is counted late, or a reward, may bring the level while its doors are in sight.
TEST_F(LevelUpTest, OpensTheSeasonAndItsPassAtOnce) {
    GoHome();
    // Both references are taken before the level changes and read again after Apply without
    // another visit. The home screen must therefore refresh itself while it is shown.
    const Label& pass = FindNamed<Label>(*UIHUD::Instance->m_battelPass, "State");
    const Object& lock = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Doors/Season/Lock");
    ASSERT_EQ(pass.m_text, "From level 3");
    ASSERT_TRUE(lock.IsActive());
    ApiResponse::DataUpdatedResponse reply;
    // The reply carries a full copy of the scores with only the level changed, so that applying it
    // alters nothing else.
    reply.updated_score = Profile().scores;
    reply.updated_score->LEVEL = 3;
    GameManager::instance->Apply(reply);
    EXPECT_EQ(pass.m_text, LocalizationUtility::GetTermValue("SEASON_PASS_BUY"));
    EXPECT_FALSE(lock.IsActive());
    ContentUnlockPopup::Announce(3); // a race mode of the same level would be told in its place
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->GetObject().Get<ContentUnlockPopup>()->m_headerText->m_term,
              "Season Button and Battle Pass Unlocked");
}

TEST_F(LevelUpTest, LeadsTheTutorialToItsTrack) {
    GoHome();
    // The stage is set in the account and in the game's copy alike, so the two agree before the
    // tutorial goes on.
    ChangeAccount([](service::Account& account) { account.profile.ftue_stage = Profile().ftue_stage = 5; });
    FTUEManager& tutorial = *FTUEManager::Instance;
    tutorial.m_isFTUEEnable = true;
    tutorial.m_currentStage = 6;
    tutorial.m_currentSavePoint = FTUEManager::eSavePoints::FTUE_MAIN_MENU_END;
    // The call returns false, and the track's screen appears instead of the home screen that was
    // passed in. On the way the tutorial moves from stage 6 to 7.
    EXPECT_FALSE(GoOnAfterLevelUp(eScreens::HomeScreen));
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::TrackUnlockScreen); }));
    EXPECT_EQ(tutorial.m_currentStage, 7);
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsHome(); }));
    EXPECT_EQ(tutorial.m_currentSavePoint, FTUEManager::eSavePoints::FTUE_LEAGUE_TRAIL_LAST_MATCH);
}

// The level's popup had announced only the second of two modes.
TEST_F(LevelUpTest, WhatNoPopupHasToldOfIsToldWhereRacesAreChosen) {
    GoHome();
    const auto enter = [this] {
        RaceManager::Instance().GetCurrentAvailableRaces("PVPRankedModesScreen");
        return Visit(eScreens::PVPRankedModesScreen);
    };
    ASSERT_TRUE(enter());
    // News would need a moment to replace the screen, so a second has to pass before its absence
    // means anything. The end of the test waits for the same reason.
    Run(1);
    ASSERT_TRUE(IsShown(eScreens::PVPRankedModesScreen)) << "what is open from the start is no news";
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    // The level rises to 5, but only what level 4 opens is announced. The vault run, which comes
    // with level 5, is left untold.
    Profile().scores.LEVEL = 5;
    ContentUnlockPopup::Announce(4);
    PopupManager::Instance->Hide();

    // Does not use enter, which waits for the races' screen: the unlock screen has to appear in
    // its place first.
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPRankedModesScreen);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::NewRaceModeUnlock); }));
    const auto read = [](const char* name) {
        return FindNamed<Label>(ScreenController::Instance->GetCurrentScreen()->GetObject(), name).m_term;
    };
    EXPECT_EQ(read("Plate/Name"), "KEY_RACE_VAULTRUN");
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::TrackUnlockScreen); }));
    EXPECT_EQ(read("Track/Name"), "KEY_TRACK_NAME_DESERT_DAY");
    Image& photo = FindNamed<Image>(ScreenController::Instance->GetCurrentScreen()->GetObject(), "Track/View/Photo");
    // A picture of one pixel stands for the first track's photo. The same screen object serves the
    // next track, so the reference stays good and shows whether the old photo was removed.
    photo.m_picture = MakePicture(1, 1, {~0u});
    // The level rises while news is being read, so Continue must find the next mode and its track
    // before it lets the player through to the races.
    Profile().scores.LEVEL = 8;
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::NewRaceModeUnlock); }));
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::TrackUnlockScreen); }));
    EXPECT_EQ(read("Track/Name"), "KEY_TRACK_NAME_DESERT_MINES");
    EXPECT_FALSE(photo.m_picture) << "that of the track before";
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::PVPRankedModesScreen); }));
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::PVPRankedModesScreen));
}

} // namespace
