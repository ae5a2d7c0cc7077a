// The daily rewards as a player claims them, with the real service and a clock that the test sets.
#include "game/backend/BackendDataManager.h"
#include "game/backend/DailyRewardApiManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/economy/cases/ChestPress.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/shell/popups/PopupManager.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

#include "engine/core/Log.h"

using namespace engine;

namespace {

// The service reads its time through a clock that this fixture replaces, so a test can skip days
// without waiting. A test normally calls GoHome first, then Open and Claim for each day, with
// PassDays between them.
class DailyLogin : public GameTest {
protected:
    DailyLogin() {
        // Both values are static and outlive a test, so each new fixture sets them again before
        // its clock is read.
        s_days = 0;
        s_start = DateTime::UtcNow();
        // The sum is worked out at each reading, so PassDays or a new s_start takes effect at
        // once. A day is 24 * 3600 = 86400 seconds, whatever the time zone does.
        service::ReadMachineClock = [] { return s_start + TimeSpan::FromSeconds(s_days * 24.0 * 3600); };
    }
    // The time zone belongs to the whole process. Without this, the tests after the one in Berlin
    // would run there too.
    ~DailyLogin() override {
        unsetenv("TZ");
        tzset();
    }
    static void PassDays(int days) { s_days += days; }
    static int Coins() { return BackendDataManager::GetCurrency("COIN"); }
    static const DailyLoginDataData& Calendars() { return OzyXManager::instance->dram->dailyLoginData.data; }

    // The seventh day hangs beside the row of the others: "Day7/Collect" is looked up directly
    // under "Week days", but "Day1/Timer" under "Week days/Days".
    Object* Find(const std::string& path) {
        const std::string row = path.starts_with("Day7") ? "" : "Days/";
        return m_world.FindTagged("ScreenController")->Find("DailyLoginRewardScreen/Week days/" + row + path);
    }
    // A sign that does not exist counts as not shown.
    bool IsShownIn(const std::string& day, const std::string& state) {
        const Object* sign = Find(day + "/" + state);
        return sign && sign->IsActive();
    }
    // The way through the home screen makes this a fresh visit even if the rewards are open
    // already. The assertions leave only this helper, so the calling test goes on after a failure.
    void Open(int day) {
        ASSERT_TRUE(Visit(eScreens::HomeScreen));
        ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
        const std::string card = "Day" + std::to_string(day);
        ASSERT_TRUE(RunUntil([&] { return IsShownIn(card, "Collect"); })) << card;
    }
    // The card only opens the question, and Take is what claims. The popup that follows is hidden
    // so that it does not cover the next step.
    void Claim(int day) {
        Press("Day" + std::to_string(day));
        Press("Buttons/Take");
        ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); }));
        PopupManager::Instance->Hide();
    }

    static inline int s_days;
    static inline DateTime s_start;
};

TEST_F(DailyLogin, GivesEachDayOnceAndBeginsAnewAfterAMissedOne) {
    GoHome();
    const int coins = Coins();
    Open(1);
    Claim(1);
    EXPECT_EQ(Coins(), coins + 100);
    Run(0.5);
    Press("Tabs/Week");
    EXPECT_TRUE(IsShownIn("Day1", "Collected"));
    EXPECT_TRUE(IsShownIn("Day2", "Timer"));
    Press("Day1");
    // Half a second gives a wrongly accepted press the time to show its popup.
    Run(0.5);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_EQ(Coins(), coins + 100);

    PassDays(1);
    Open(2);
    EXPECT_TRUE(IsShownIn("Day1", "Collected"));
    Claim(2);
    // Day 2 was claimed on the second date and this is the fourth, so the third was missed and the
    // row starts again at Day1.
    PassDays(2);
    Open(1);
    EXPECT_FALSE(IsShownIn("Day2", "Collected"));
    // The month counts dates and not claims: 1 + 1 + 2 = 4, with the missed one included.
    EXPECT_EQ(Calendars().current_monthly_login, 4) << "the month goes on by itself";
    PassDays(1);
    Open(1);
    // Day1 already showed Collect on the date before, so Open can return on the old state. The
    // count of 5 proves that the new answer has arrived.
    ASSERT_TRUE(RunUntil([] { return Calendars().current_monthly_login == 5; }));
    EXPECT_TRUE(IsShownIn("Day1", "Collect")) << "nothing was claimed the day before";
}

// In Berlin the last Sunday of March has 23 hours, but the service's days always have 24.
TEST_F(DailyLogin, SevenDaysEndWithARaceCaseAndBeginAnewOverAChangeOfSummerTime) {
    setenv("TZ", "Europe/Berlin", 1);
    tzset();
    // The time is UTC, and Berlin is one hour ahead until the change on 29 March. The seven
    // claims, 24 hours apart, therefore fall on both sides of it: at 00:30 local time before, at
    // 01:30 after.
    s_start = DateTime(2026, 3, 26, 23, 30); // half past midnight there
    GoHome();
    for (int day = 1; day <= 7; ++day) {
        Open(day);
        Claim(day);
        // No day passes after the seventh claim, so the case is looked for on the same date.
        if (day < 7) PassDays(1);
    }
    Chest& chest = *RaceChestManager::Instance->GetChestByID("ROAD_CASE");
    ASSERT_TRUE(RunUntil([&] { return chest.rewardChests.size() == 1; }));
    PressChest(chest);
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::LootCaseOpenScreen); }));
    PassDays(1);
    Open(1);
    EXPECT_FALSE(IsShownIn("Day2", "Collected"));
}

// Seconds since 1970 outgrow 32 bits then. Whoever had set such a date by mistake stays there.
TEST_F(DailyLogin, GoesOnAfterJanuary2038) {
    // A signed 32-bit count ends at 03:14:07 UTC on this date, so four o'clock is just beyond it.
    s_start = DateTime(2038, 1, 19, 4);
    GoHome();
    // The clock returns to the present only after the session began in 2038. The first day must
    // still be on offer and claimable.
    s_start = DateTime::UtcNow();
    Open(1);
    Claim(1);
}

TEST_F(DailyLogin, AFailedClaimLeavesTheRewardToday) {
    GoHome();
    Open(1);
    const int coins = Coins();
    PassDays(2); // somebody left the screen open: the server begins anew
    SetLogOutput([](LogLevel, const std::string&) {});
    // Nothing is expected to answer at this local port, so requests fail. The real host is kept to
    // be put back below.
    const auto address = std::exchange(OzyX::OzyXSetting::Instance().productionHost, "http://127.0.0.1:1");
    Press("Day1");
    Press("Buttons/Take");
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); }));
    EXPECT_FALSE(Calendars().weekly[0].claimed);
    EXPECT_TRUE(IsShownIn("Day1", "Collect"));
    OzyX::OzyXSetting::Instance().productionHost = address;
    // Requests that set out for the wrong address are finished first, so that their failure cannot
    // come after the connection is found to be back.
    Http::Get().WaitForAll(60); // one may still fail at the wrong address
    Run(0.1);
    ASSERT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
    PopupManager::Instance->HideAll();
    SetLogOutput({});
    Claim(1);
    // Exactly one reward: the failed attempt gave nothing, and the repeated one is not counted
    // twice.
    EXPECT_EQ(Coins(), coins + 100);
}

TEST_F(DailyLogin, AreShownByThemselvesOnceALostAnswerCame) {
    GoHome();
    // The requests from the start are let through first, so that the failures below belong to the
    // calendar.
    Http::Get().WaitForAll(60);
    Run(0.1);
    SetLogOutput([](LogLevel, const std::string&) {});
    const auto address = std::exchange(OzyX::OzyXSetting::Instance().productionHost, "http://127.0.0.1:1");
    ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); })) << "the player is told";
    PopupManager::Instance->HideAll();
    Run(6); // another failure
    EXPECT_FALSE(PopupManager::Instance->IsPopup()) << "once";
    ASSERT_TRUE(Visit(eScreens::InventoryScreen));
    ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
    EXPECT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); })) << "at each visit";
    PopupManager::Instance->HideAll();
    OzyX::OzyXSetting::Instance().productionHost = address;
    // No new visit is made here, so the open screen has to ask again by itself.
    EXPECT_TRUE(RunUntil([this] { return IsShownIn("Day1", "Collect"); }));
    SetLogOutput({});
}

TEST_F(DailyLogin, BackClosesTheQuestionBeforeTheScreen) {
    GoHome();
    Open(1);
    Press("Day1");
    Input::Get().m_onBack.Raise();
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::DailyLoginRewardScreen));
    // Press returns false when the button cannot be pressed, which shows that the question is gone
    // while the screen stays.
    EXPECT_FALSE(Input::Get().Press("Buttons/Take"));
    Input::Get().m_onBack.Raise();
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
}

TEST_F(DailyLogin, TheNextDayClosesTheQuestionAboutTheLastOne) {
    GoHome();
    Open(1);
    Claim(1);
    PassDays(1);
    Open(2);
    Press("Day2");
    PassDays(2);
    // PassDays moves only the clock. This hands the new time to the game directly, while the
    // question about Day2 is still open.
    OzyX::GameData::Instance().SetServerTime(service::ReadMachineClock());
    ASSERT_TRUE(RunUntil([this] { return IsShownIn("Day1", "Collect"); })) << "the row begins anew";
    EXPECT_FALSE(Input::Get().Press("Buttons/Take")) << "it promises the second day's";
}

} // namespace
