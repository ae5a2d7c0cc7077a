/*
 * Schedules local reminders when the player leaves the game and withdraws them when the game is
 * paused or resumed. OnPause drives it all: ScehduleLocalNotifications looks at the inbox, chests,
 * challenges, season and store as they are at that moment, and passes what applies to Remind.
 * Times count from the moment of leaving, so nothing needs updating while the game is in use. Ads
 * set isAdBeingShown, which keeps a pause during an ad from counting as leaving.
 */
#include "KvNotificationsManager.h"

#include "engine/core/TemplateFile.h"
#include "engine/platform/Reminders.h"
#include "engine/text/Text.h"
#include "game/backend/ozyx/GameData.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/economy/store/IAPManager.h"
#include "game/leagues/challenges/ChallengesFlag.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/partners/ads/AdsManager.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(KvNotificationsManager)

namespace {

using Type = KvNotificationsManager::LOCAL_NOTIFICATION_TYPE;

constexpr int DaysBeforeSeasonEnds = 5;
constexpr int FewHours = 5; // left for a challenge; in the last hour a reminder comes too late

// One row for each type of reminder. Remind uses the row it finds without a check, so a type must
// be listed here before it is used.
struct Kind {
    Type type;
    const char* term; // of its texts
    double minutes;   // from now
};
constexpr Kind Kinds[] = {
    {Type::RACE_CASE_READY_TO_OPEN, "LT_RACE_CASE_READY_TO_OPEN", 10},
    {Type::RACE_CASE_READY_TO_CLAIM, "LT_RACE_CASE_READY_TO_CLAIM", 20},
    {Type::GAME_LAUNCH_REMINDER, "LT_GAME_LAUNCH_REMINDER", 8 * 60},
    {Type::DAILY_CHALLENGES_REMINDER, "LT_DAILY_CHALLENGES_REMINDER", 60},
    {Type::DAILY_CHALLENGES_RESET, "LT_DAILY_CHALLENGES_RESET", 0}, // when they end
    {Type::SEASON_ABOUT_TO_COMPLETE, "LT_SEASON_ABOUT_TO_COMPLETE", 2 * 60},
    {Type::INBOX_REWARDS_READY_TO_CLAIM, "LT_INBOX_REWARDS_READY_TO_CLAIM", 24 * 60},
    {Type::DAILY_STORE_FREE_PACK_RESET, "LT_DAILY_STORE_FREE_PACK_RESET", 10},
};

// "#" in the text becomes `about`.
void Remind(Type type, const std::string& about = {}, TimeSpan later = {}) {
    const Kind& kind = *std::ranges::find(Kinds, type, &Kind::type);
    // Puts the text key together: "LT_GAME_LAUNCH_REMINDER" and "_TITLE" give the key of the
    // title.
    const auto say = [&kind](const char* part) {
        return LocalizationUtility::GetTermValue(kind.term + std::string(part));
    };
    // The type serves as the id, so reminders of one type share it. Minutes become seconds, 10 of
    // them 600, and `later` is added on top.
    Reminders::Get().Schedule({.id = static_cast<int>(type),
                               .time = DateTime::UtcNow() + TimeSpan::FromSeconds(kind.minutes * 60) + later,
                               .title = say("_TITLE"),
                               .text = Replace(say("_MESSAGE"), "#", about)});
}

// Without a time in the season's file, a day's challenges end with the day.
DateTime GetEnd(const Challenge& challenge) {
    // Midnight at the end of the server's current day: at 18:00 it is 6 hours away.
    const DateTime tomorrow = OzyX::GameData::ServerNow().Date() + TimeSpan::FromDays(1);
    return DateTime::Parse(challenge.challengeData.end_time).value_or(tomorrow);
}

} // namespace

void KvNotificationsManager::OnCreate() {
    // Only the instance that gets the claim listens for ads.
    if (!ClaimInstance(sInstance)) return;
    AdsManager::OnAdAboutToStart.Add(this, [this] { isAdBeingShown = true; });
    AdsManager::OnAdDone.Add(this, [this] { isAdBeingShown = false; });
}

void KvNotificationsManager::OnPause(bool isPaused) {
    // Comes first in both directions: on return the reminders are no longer wanted, and on leaving
    // the old ones must not stand beside the new.
    CancelAll();
    if (isPaused && !isAdBeingShown) ScehduleLocalNotifications();
}

void KvNotificationsManager::CancelAll() { Reminders::Get().CancelAll(); }

void KvNotificationsManager::ScehduleLocalNotifications() {
    Remind(Type::GAME_LAUNCH_REMINDER);
    if (InboxSystem::Instance().CountUnclaimedRewards() > 0) Remind(Type::INBOX_REWARDS_READY_TO_CLAIM);
    RemindOfChests();
    RemindOfChallenges();
    const TimeSpan season = SeasonManager::Instance().timeRemaining();
    // A season with 4.5 days left is worth a reminder; one with 5 full days is not yet, and one
    // that is over no longer is.
    if (season > TimeSpan() && season.TotalDays() < DaysBeforeSeasonEnds) Remind(Type::SEASON_ABOUT_TO_COMPLETE);
    if (IAPManager::Instance && IAPManager::Instance->HasFreeSlot()) Remind(Type::DAILY_STORE_FREE_PACK_RESET);
}

void KvNotificationsManager::RemindOfChests() {
    if (!RaceChestManager::Instance) return;
    for (Chest& chest : RaceChestManager::Instance->GetAllChests()) {
        const std::string name = LocalizationUtility::GetTermValue(chest.chestName);
        const ChestState state = chest.GetState();
        // The chest's name takes the place of "#" in the message.
        if (state == ChestState::Collect) Remind(Type::RACE_CASE_READY_TO_CLAIM, name);
        // Only chests of the MANUAL type are announced as ready to open.
        if (state == ChestState::ClickToOpen && chest.boxType == ChestOpenType::MANUAL)
            Remind(Type::RACE_CASE_READY_TO_OPEN, name);
    }
}

// Of a challenge that can still be finished today, else of the new ones that follow.
void KvNotificationsManager::RemindOfChallenges() {
    if (!ChallengesManager::Instance || !ChallengesFlag::AreChallengesOpen()) return;
    const DateTime now = OzyX::GameData::ServerNow();
    TimeSpan reset;
    for (const auto& challenge : ChallengesManager::Instance->activeChallenges) {
        const TimeSpan left = GetEnd(*challenge) - now;
        // Only challenges with week 0 that are still running count here.
        if (challenge->week != 0 || left <= TimeSpan()) continue;
        // At 20:00 an unfinished challenge that ends at midnight has 4 hours left, so the reminder
        // is set for 21:00. At 18:00 it has 6 hours left, which is too many, and its end goes into
        // `reset` instead.
        if (!challenge->isCompleted && left.TotalHours() > 1 && left.TotalHours() < FewHours) {
            Remind(Type::DAILY_CHALLENGES_REMINDER);
            break;
        }
        // The last challenge that gets here decides the time of the reset reminder.
        reset = left;
    }
    // Still zero if no running challenge got that far, and then there is no reset to announce. The
    // type's own 0 minutes leave `reset` as the whole delay.
    if (reset > TimeSpan()) Remind(Type::DAILY_CHALLENGES_RESET, {}, reset);
}
