// The notifications for a player who has left the game.
#include "engine/platform/Reminders.h"

#include "game/backend/BackendDataManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/economy/store/IAPManager.h"
#include "game/home/KvNotificationsManager.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/partners/ads/AdsManager.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

// Counts from the moment of the call, and negative hours lie in the past: In(-1) ended an hour
// ago, In(0.5) comes 1800 seconds from now.
DateTime In(double hours) { return DateTime::UtcNow() + TimeSpan::FromSeconds(hours * 3600); }

class RemindersTest : public GameTest {
protected:
    // The reminders are one shared object, so what a test leaves waiting there would reach the
    // next one.
    ~RemindersTest() override { Reminders::Get() = {}; }

    // Pausing the world stands for leaving the game. The ids have to be read before the world
    // resumes, because coming back empties the list. A set hides order and repeats, so two
    // challenges with the same kind of reminder count once.
    std::set<int> Leave() {
        m_world.Pause(true);
        std::set<int> ids;
        for (const Reminder& each : Reminders::Get().GetWaiting()) ids.insert(each.id);
        m_world.Pause(false);
        EXPECT_TRUE(Reminders::Get().GetWaiting().empty()) << "the player is back";
        return ids;
    }
};

TEST_F(RemindersTest, TellOfWhatWaits) {
    using enum KvNotificationsManager::LOCAL_NOTIFICATION_TYPE;
    GoHome();
    ASSERT_TRUE(RunUntil([] {
        return InboxSystem::Instance().m_inboxDataForRewards && RaceChestManager::Instance->IsUserListLoaded() &&
               IAPManager::Instance->GetUserDay() > 0 && !ChallengesManager::Instance->activeChallenges.empty();
    }));
    // Rewards and ready chests could bring reminders of their own, so they are taken away and the
    // cases below differ only in season and challenges.
    InboxSystem::Instance().m_inboxDataForRewards->results.clear();
    for (Chest& chest : RaceChestManager::Instance->GetAllChests()) chest.isReady = false, chest.keyCost = 1000;
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 3;
    auto& challenges = ChallengesManager::Instance->activeChallenges;
    challenges.resize(2);
    // A reference, so each case writes its end straight into the manager.
    DateTime& season = SeasonManager::Instance().dt_endTime;

    struct Case {
        double season, first, second; // hours until they end
        bool isFirstDone;
        std::set<int> more;
    };
    // The season's reminder comes at 119 hours but not at 121. Challenges 29 hours away give the
    // reset alone; unfinished ones 3 hours away give the reminder instead. With one done and one
    // open, both appear, and at half an hour only the reset is left.
    const Case cases[] = {
        {-1, -1, -1, false, {}},
        {5 * 24 + 1, 29, 29, false, {DAILY_CHALLENGES_RESET}},
        {5 * 24 - 1, 3, 3, false, {DAILY_CHALLENGES_REMINDER, SEASON_ABOUT_TO_COMPLETE}},
        {-1, 3, 3, true, {DAILY_CHALLENGES_REMINDER, DAILY_CHALLENGES_RESET}},
        {-1, 0.5, 0.5, false, {DAILY_CHALLENGES_RESET}},
    };
    for (const Case& each : cases) {
        season = In(each.season);
        challenges[0]->isCompleted = each.isFirstDone;
        challenges[0]->challengeData.end_time = In(each.first).ToText();
        challenges[1]->challengeData.end_time = In(each.second).ToText();
        // These two wait in every case, even when season and challenges are over.
        std::set<int> expected{GAME_LAUNCH_REMINDER, DAILY_STORE_FREE_PACK_RESET};
        expected.insert(each.more.begin(), each.more.end());
        EXPECT_EQ(Leave(), expected) << each.first;
    }
    AdsManager::OnAdAboutToStart.Raise();
    EXPECT_TRUE(Leave().empty()) << "an advertisement covers the game";
}

TEST(Reminders, AppearWhenTheyAreDueAndAllowed) {
    Preferences::Get().Open("");
    Reminders reminders;
    std::string shown;
    reminders.m_show = [&](const Reminder& each) { shown += each.title; };
    reminders.Schedule({1, In(-1), "old", ""});
    // The same id again replaces the waiting reminder, so "old" is never shown. The second Update
    // shows nothing more, as a shown reminder is gone.
    reminders.Schedule({1, In(-1), "new", ""});
    reminders.Schedule({2, In(1), "later", ""});
    reminders.Update();
    reminders.Update();
    EXPECT_EQ(shown, "new");
    reminders.SetAllowed(false);
    reminders.Schedule({1, In(-1), "unwanted", ""});
    reminders.Update();
    EXPECT_EQ(shown, "new");
    // Two were never shown, "later" and "unwanted", yet only one of them may wait.
    EXPECT_EQ(reminders.GetWaiting().size(), 1u);
    Preferences::Get().DeleteAll();
}

} // namespace
