/*
 * Passes scores, achievements and requests for their screens on to the platform's game services,
 * as long as the player is signed in. OnCreate gives the services the game's own popups to show,
 * and has the scores reported whenever they are updated. Init signs in; the first answer is kept
 * in the preferences, where a refusal stops later calls of Init.
 */
#include "GPGSAdapter.h"

#include "GPGSAchievementsManager.h"
#include "engine/core/Log.h"
#include "engine/platform/GameServices.h"
#include "engine/storage/Preferences.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;

namespace {

constexpr const char *FirstLaunch = "IS_THIS_FIRST_LAUNCH", *Cancelled = "USER_CANCELLED_ON_FIRST_LAUNCH";

// Takes the answer to a sign-in, but keeps just the first: FirstLaunch counts as 1 until then and
// is 0 afterwards. A refusal at that moment sets Cancelled, whereas a later one leaves it alone,
// so Init tries again at the next call.
void KeepFirstAnswer(bool isSignedIn) {
    Preferences& kept = Preferences::Get();
    if (Utilities::m_canDisplayLogs) LogInfo(isSignedIn ? "Signed in to the game services." : "No game services.");
    if (kept.GetInt(FirstLaunch, 1) != 1) return;
    if (!isSignedIn) kept.SetInt(Cancelled, 1);
    kept.SetInt(FirstLaunch, 0);
}

} // namespace

GPGSAdapter& GPGSAdapter::Instance() { return OzyX::FindOrMake(sInstance, "GPGSAdapter"); }

void GPGSAdapter::OnCreate() {
    // Without the claim nothing is hooked up, or a second adapter would report the scores once
    // more at each update.
    if (!ClaimInstance(sInstance)) return;
    GameManager::OnScoresUpdated.Add(this, [] { GPGSAchievementsManager::ReportScores(); });
    GameServices::Get().m_showAchievements = [] { PopupManager::Instance->ShowToClose(ePopupName::AchievementsPopup); };
    GameServices::Get().m_showLeaderboards = [](const std::string& leaderboard) {
        // The id travels as the popup's custom data, by which LeaderboardsPopup picks the tab to
        // open with.
        PopupManager::Instance->ShowPopup(
            ePopupName::LeaderboardsPopup, {}, {}, true, -1, [](int) { PopupManager::Instance->Hide(); }, leaderboard);
    };
}

void GPGSAdapter::Init() {
    if (Preferences::Get().GetInt(Cancelled) == 0) GameServices::Get().SignIn(false, &KeepFirstAnswer);
}

bool GPGSAdapter::Authenicated() { return GameServices::Get().IsSignedIn(); }

void GPGSAdapter::SignOut() {
    if (Authenicated()) GameServices::Get().SignOut();
}

// If the default id matches no leaderboard, the popup opens with its first tab.
void GPGSAdapter::ShowLeaderboardsUI() { ShowLeaderboardUI(GameServices::Get().m_defaultLeaderboard); }

void GPGSAdapter::ShowLeaderboardUI(const std::string& leaderboardId) {
    if (Authenicated()) GameServices::Get().m_showLeaderboards(leaderboardId);
}

void GPGSAdapter::SetDefaultLeaderboardForUI(const std::string& leaderboardId) {
    GameServices::Get().m_defaultLeaderboard = leaderboardId;
}

void GPGSAdapter::SubmitLeaderboardScore(const std::string& leaderboardId, std::int64_t score) {
    if (Authenicated()) GameServices::Get().Report(leaderboardId, score);
}

void GPGSAdapter::ShowAchievementsUI() {
    if (Authenicated()) GameServices::Get().m_showAchievements();
}

void GPGSAdapter::UnlockAchievement(const std::string& achievementId) {
    if (Authenicated()) GameServices::Get().Unlock(achievementId);
}

void GPGSAdapter::IncrementalAchievement(const std::string& achievementId, int incrementSteps) {
    if (Authenicated()) GameServices::Get().AddSteps(achievementId, incrementSteps);
}
