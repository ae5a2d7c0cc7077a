#pragma once
// Notifications for a player who has left the game: of cases, challenges and rewards. They are scheduled when the game
// is paused and cancelled when the player is back.
#include "engine/core/Component.h"

class KvNotificationsManager : public engine::Component {
public:
    static inline engine::Ref<KvNotificationsManager> sInstance;

    // The numbers are the notifications' ids on the desktop: a new one replaces an earlier one of its kind.
    enum LOCAL_NOTIFICATION_TYPE {
        RACE_CASE_READY_TO_OPEN = 1,
        RACE_CASE_READY_TO_CLAIM,
        GAME_LAUNCH_REMINDER,
        DAILY_CHALLENGES_REMINDER,
        DAILY_CHALLENGES_RESET,
        SEASON_ABOUT_TO_COMPLETE,
        INBOX_REWARDS_READY_TO_CLAIM,
        DAILY_STORE_FREE_PACK_RESET = 10
    };
    void ScehduleLocalNotifications();
    void CancelAll();

    void OnCreate() override;
    void OnPause(bool isPaused) override;

private:
    static void RemindOfChests();
    static void RemindOfChallenges();

    bool isAdBeingShown = false; // pauses the game, but the player is there
};
