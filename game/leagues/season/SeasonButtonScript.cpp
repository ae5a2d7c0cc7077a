/*
 * Drives the season's entry on the home screen: whether it looks open, whether something waits to
 * be claimed, and what its text says. Enabling draws all three at once and then keeps them
 * current, lock and badge through events and the text through a call repeated each second until
 * the button is disabled. What it shows is read from shared managers, so the button keeps no
 * progress of its own. A press leads to the challenges once they are open, and otherwise shows the
 * level that is needed.
 */
#include "SeasonButtonScript.h"

#include "SeasonManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/leagues/challenges/ChallengesFlag.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>
#include <cstdlib>

using namespace engine;

REGISTER_COMPONENT(SeasonButtonScript)

void SeasonButtonScript::OnEnable() {
    GameManager::OnScoresUpdated.Hear(this, &SeasonButtonScript::ShowLock); // a late race may bring the level
    ShowLock();
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonButtonScript::ShowBadge);
    ShowBadge();
    Invoke(&SeasonButtonScript::ShowTime, 0, 1);
    // Not when the home screen is first shown: the game has just asked for it.
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season && Preferences::Get().GetInt("HOME_SCREEN_FIRST_TIME") == 0)
        OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
    // Uses up the skip whether or not a request went out, so the next enabling asks, unless the
    // flag was set again in between.
    Preferences::Get().SetInt("HOME_SCREEN_FIRST_TIME", 0);
}

void SeasonButtonScript::ShowLock() {
    const bool isOpen = ChallengesFlag::AreChallengesOpen();
    FindColour(isOpen ? "white" : "faint", m_toBeGreyed->m_colour);
    if (m_lock) m_lock->SetActive(!isOpen);
}

void SeasonButtonScript::ShowBadge(const std::string&) {
    m_Badge->SetActive(IsRewardWaiting() || IsChallengeWaiting());
}

void SeasonButtonScript::ShowTime() {
    timerTxt->SetText(ChallengesFlag::AreChallengesOpen()
                          ? GetTimeRemainingText(SeasonManager::Instance().timeRemaining())
                          : ChallengesFlag::GetRequiredLevel());
}

void SeasonButtonScript::OnBtnClicked() {
    if (ChallengesFlag::AreChallengesOpen())
        SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonChallengesScreen);
    else ChallengesFlag::ShowRequiredLevel();
}

bool SeasonButtonScript::IsRewardWaiting() {
    const auto& data = BackendDataManager::instance;
    return data && data->usersSeasonProgression &&
           std::ranges::any_of(data->usersSeasonProgression->data.milestone_details.milestones, [](const auto& tier) {
               // A claim flag counts only once its tier is completed.
               return tier.is_completed && (tier.can_claim_base_reward || tier.can_claim_premium_reward);
           });
}

bool SeasonButtonScript::IsChallengeWaiting() {
    const auto& manager = ChallengesManager::Instance;
    return BackendDataManager::instance && manager &&
           std::ranges::any_of(manager->activeChallenges, [](const auto& each) { return each->CanBeCollected(); });
}

// The largest unit above zero picks the format. 2 days, 3 hours and 4 minutes give 02, the day
// letter and 03h 04m; 5 hours, 7 minutes and 9 seconds give 05h:07m09s. The choice looks at the
// signed values but absolute ones are printed, so 2 seconds past the end show as 02s, without a
// minus.
std::string SeasonButtonScript::GetTimeRemainingText(TimeSpan t) {
    const int days = std::abs(t.Days()), hours = std::abs(t.Hours()), minutes = std::abs(t.Minutes()),
              seconds = std::abs(t.Seconds());
    if (t.Days() > 0) return Format("{0:D2}{3} {1:D2}h {2:D2}m", {days, hours, minutes, DayLetter()});
    if (t.Hours() > 0) return Format("{0:D2}h:{1:D2}m{2:D2}s", {hours, minutes, seconds});
    if (t.Minutes() > 0) return Format("{0:D2}m:{1:D2}s", {minutes, seconds});
    return Format("{0:D2}s", {seconds});
}
