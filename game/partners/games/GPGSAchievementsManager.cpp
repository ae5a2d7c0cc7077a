/*
 * Turns the game's own names for achievements and leaderboards into the platform's ids and passes
 * progress and scores on to GPGSAdapter, which drops them while nobody is signed in.
 */
#include "GPGSAchievementsManager.h"

#include "GPGSAdapter.h"
#include "engine/storage/Settings.h"
#include "game/backend/BackendDataManager.h"

using namespace engine;

namespace {

// Each platform gives ids of its own.
const std::string& IdOf(const std::string& name) {
    // Static, so the table is loaded at the first call and kept for the rest of the run.
    static const auto ids = LoadSettings<Table<std::string>>("GameServiceIds");
    return ids.At(name);
}

} // namespace

void GPGSAchievementsManager::UpdateAchievements(ACHIEVEMENT_ID achId, int incrementSteps) {
    GPGSAdapter::Instance().IncrementalAchievement(IdOf(ToName(achId)), incrementSteps);
}

void GPGSAchievementsManager::ReportScores() {
    const PlayerLevelDetails& scores = BackendDataManager::GetScores();
    GPGSAdapter::Instance().SubmitLeaderboardScore(IdOf("TROPHIES"), scores.TROPHY);
    GPGSAdapter::Instance().SubmitLeaderboardScore(IdOf("WINS"), scores.FIRST_RANK);
}
